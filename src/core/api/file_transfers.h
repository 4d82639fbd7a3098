#pragma once

#include "core/api/http_transport.h"

#include <QIODevice>

#ifndef Q_MOC_RUN
#include <stop_token>
#endif

// Files of any size on their way between the disk and the services. Each has a thread of its own,
// on which it is opened, used and closed, and ends at once when it is told to stop.

using OpenFile = std::function<std::unique_ptr<QIODevice>()>;

// Sends the file as the request's body. Nothing when it can't be read, or when no reply came.
Task<std::optional<HttpReply>> uploadFile(HttpRequest request, OpenFile open, std::stop_token stop);

// Where a file goes that comes.
class FileTarget {
public:
    virtual ~FileTarget() = default;

    // False when there is no room.
    virtual bool write(const QByteArray& bytes) = 0;

    // Called when the file is whole. Without this, nothing of it may stay.
    virtual bool keep() = 0;
};

using OpenTarget = std::function<std::unique_ptr<FileTarget>()>;

// The reply, whose body is in the file when its status is 200. 507 when the file couldn't be kept,
// nothing when no whole reply came.
Task<std::optional<HttpReply>> downloadFile(
    HttpRequest request, OpenTarget open, std::stop_token stop);
