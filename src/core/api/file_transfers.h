#pragma once

#include "core/api/http_transport.h"

#include <QIODevice>

#ifndef Q_MOC_RUN
#include <stop_token>
#endif

// uploadFile() and downloadFile() transfer files of any size. Each transfer opens, uses and closes
// its file on a thread of its own, and ends at once when `stop` is requested.

using OpenFile = std::function<std::unique_ptr<QIODevice>()>;

// Sends the file as the request's body. Returns null if the file can't be read or there is no
// reply.
Task<std::optional<HttpReply>> uploadFile(HttpRequest request, OpenFile open, std::stop_token stop);

// Stores a downloaded file.
class FileTarget {
public:
    virtual ~FileTarget() = default;

    // Returns false if the disk is full.
    virtual bool write(const QByteArray& bytes) = 0;

    // Called when the file is complete. If it isn't called, the destructor must delete the written
    // data.
    virtual bool keep() = 0;
};

using OpenTarget = std::function<std::unique_ptr<FileTarget>()>;

// Returns the reply. If its status is 200, its body is in the target. The status is 507 if the file
// can't be stored. Null if no complete reply arrived.
Task<std::optional<HttpReply>> downloadFile(
    HttpRequest request, OpenTarget open, std::stop_token stop);
