#pragma once

#include "core/async/stream.h"
#include "core/domain/interlocutor.h"
#include "feature/attachments/domain/peek.h"

enum class AttachmentDownloadStatus : std::uint8_t { running, success, failed };

struct DownloadStatusEvent {
    QString link; // the attachment's
    AttachmentDownloadStatus status;
};

// The attachments that the user saves in the folder for downloads.
class AttachmentDownloads : public KeptAlive {
protected:
    StreamPublisher<DownloadStatusEvent> m_events;

public:
    // Returns at once. What is being saved already isn't saved again; a link without a file of its
    // own is opened instead.
    virtual void save(const Peek& attachment, const Interlocutor& chat) = 0;

    virtual bool isRunning(const QString& link) const = 0;

    const Stream<DownloadStatusEvent> events = m_events;
};
