#pragma once

#include "core/async/task.h"

#include <QByteArray>
#include <QString>

#ifndef Q_MOC_RUN
#include <expected>
#endif

// Why a picture could not be used.
struct PictureError {
    QString message;
};

using PictureResult = std::expected<QByteArray, PictureError>;

// The picture as a JPEG file. It is made off the UI thread.
Task<PictureResult> compressImageNative(QByteArray image);
