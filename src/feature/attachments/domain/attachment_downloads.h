#pragma once

#include "core/async/stream.h"
#include "core/domain/interlocutor.h"
#include "feature/attachments/domain/peek.h"

enum class AttachmentDownloadStatus : std::uint8_t { running, success, failed };

struct DownloadStatusEvent {
    QString link; // of the attachment
    AttachmentDownloadStatus status;
};

// Saves attachments in the user's downloads folder.
class AttachmentDownloads : public KeptAlive {
protected:
    StreamPublisher<DownloadStatusEvent> m_events;

public:
    // Starts the download and returns at once. Does nothing if the attachment is being saved
    // already. If the attachment has no direct download link, opens its page instead.
    virtual void save(const Peek& attachment, const Interlocutor& chat) = 0;

    virtual bool isRunning(const QString& link) const = 0;

    const Stream<DownloadStatusEvent> events = m_events;
};
