#pragma once

#include "core/async/task.h"

#include <QByteArray>
#include <QRect>
#include <QString>

#ifndef Q_MOC_RUN
#include <expected>
#endif

// Why a picture could not be used.
struct PictureError {
    QString message;
};

using PictureResult = std::expected<QByteArray, PictureError>;

// The picture as a JPEG file. This and the next run off the UI thread.
Task<PictureResult> compressImageNative(QByteArray image);

// A part of the picture, scaled to the given size, as a PNG file.
Task<PictureResult> cropImageNative(QByteArray image, QRect part, QSize size);
