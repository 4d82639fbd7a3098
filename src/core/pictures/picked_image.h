#pragma once

#include "core/async/task.h"
#include "core/platform/files/platform_file.h"

#include <QImage>

// A picture file that the user has chosen.
struct PickedImage {
    QByteArray bytes;
    QSize size; // of the upright picture, in pixels
    QImage preview; // the whole picture, scaled down to the requested size

    bool operator==(const PickedImage& other) const = default;
};

// Enough for a large window on a high-resolution screen.
constexpr int maxPreviewSide = 1600;

// Null if the file isn't a picture or can't be read.
Task<std::optional<PickedImage>> openPickedImage(
    PlatformAbstractFile file, int previewSide = maxPreviewSide);

// Returns a part of the upright picture, scaled to `size`. Null if it can't be read.
Task<QImage> partOfPickedImage(QByteArray bytes, QRect part, QSize size);

// Like partOfPickedImage(), but returns a PNG file. Empty if the picture can't be read.
Task<QByteArray> cropAndScaleImage(QByteArray bytes, QRect part, QSize size);
