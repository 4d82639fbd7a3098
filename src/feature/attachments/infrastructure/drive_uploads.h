#pragma once

#include "core/api/api_http_client.h"
#include "core/async/async_semaphore.h"
#include "core/async/clock.h"
#include "feature/attachments/domain/attachment_uploads.h"
#include "feature/attachments/domain/transfer_states.h"
#include "feature/attachments/infrastructure/session_transfers.h"
#include "feature/conversations/domain/pending_texts.h"

#ifndef Q_MOC_RUN
#include <list>
#endif

// Uploads files in parallel, but sends their links in the order in which the files were chosen. An
// uploaded file waits only a limited time for earlier ones.
class DriveUploads : public AttachmentUploadService {
public:
    DriveUploads(ApiHttpClient drive, std::shared_ptr<PendingTexts> texts,
        std::shared_ptr<TransferStates> states, std::shared_ptr<Clock> clock,
        const std::shared_ptr<SessionTransfers>& session);

    Task<bool> uploadAndSendAttachment(PlatformAbstractFile file, Interlocutor chat) override;

private:
    struct Upload {
        Interlocutor chat;
        QString link = {}; // empty until the file is uploaded
        Subscription timeout = {};
    };

    void sendReady(const Interlocutor& chat, const Upload* timedOut = nullptr);
    Task<ApiResult<QString>> upload(PlatformAbstractFile file);
    Task<ApiResult<QByteArray>> putOutboxFile(PlatformAbstractFile file);
    Task<ApiResult<QByteArray>> createPublicLink(QByteArray sourceUri);

    ApiHttpClient m_drive;
    std::shared_ptr<PendingTexts> m_texts;
    std::shared_ptr<TransferStates> m_states;
    std::shared_ptr<Clock> m_clock;
    std::stop_token m_stop;
    std::list<Upload> m_uploads; // of all chats
    std::map<QString, AsyncSemaphore> m_slots; // by folder
};
