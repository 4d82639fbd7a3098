#pragma once

#include "core/api/api_http_client.h"
#include "core/async/places.h"
#include "feature/attachments/domain/attachment_uploads.h"
#include "feature/attachments/domain/transfer_news.h"
#include "feature/attachments/infrastructure/session_transfers.h"
#include "feature/conversations/domain/pending_texts.h"

class DriveUploads : public AttachmentUploadService {
public:
    DriveUploads(ApiHttpClient drive, std::shared_ptr<PendingTexts> texts,
        std::shared_ptr<TransferNews> news, const std::shared_ptr<SessionTransfers>& session);

    void uploadAndSendAttachment(
        const PlatformAbstractFile& file, const Interlocutor& chat) override;

private:
    Task<> send(PlatformAbstractFile file, Interlocutor chat);
    Task<ApiResult<QString>> upload(PlatformAbstractFile file);
    Task<ApiResult<QByteArray>> putOutboxFile(PlatformAbstractFile file);
    Task<ApiResult<QByteArray>> createPublicLink(QByteArray sourceUri);

    ApiHttpClient m_drive;
    std::shared_ptr<PendingTexts> m_texts;
    std::shared_ptr<TransferNews> m_news;
    std::stop_token m_end;
    std::map<QString, Places> m_folders;
};
