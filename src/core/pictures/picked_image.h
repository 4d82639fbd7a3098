#pragma once

#include "core/async/task.h"
#include "core/platform/files/platform_file.h"

#include <QImage>

// A picture that the user has chosen from the disk.
struct PickedImage {
    QByteArray bytes;
    QSize size; // as it is seen upright, in pixels
    QImage preview; // the whole of it, no larger than was asked for

    bool operator==(const PickedImage& other) const = default;
};

// More than a window has room for, on sharp screens too.
constexpr int longestPreviewSide = 1600;

// Nothing when the file is no picture, or can't be read.
Task<std::optional<PickedImage>> openPickedImage(
    PlatformAbstractFile file, int previewSide = longestPreviewSide);

// A part of the upright picture, scaled to this size; null when it can't be read.
Task<QImage> partOfPickedImage(QByteArray bytes, QRect part, QSize size);

// The same as a PNG file; empty when it can't be read.
Task<QByteArray> cropAndScaleImage(QByteArray bytes, QRect part, QSize size);
