#pragma once

#include "feature/attachments/domain/attachment_uploads.h"
#include "feature/attachments/domain/clipboard_content.h"
#include "feature/conversations/domain/message_draft_repository.h"

// Sends a text that is too long for a message. It stays the chat's draft until it is uploaded.
struct SendAsFileUseCase {
    std::shared_ptr<AttachmentUploadService> uploads;
    std::shared_ptr<MessageDraftRepository> drafts;

    // Returns false if the upload failed.
    Task<bool> operator()(this SendAsFileUseCase self, Interlocutor chat, QString text)
    {
        const PlatformAbstractFile file{clipboardFileName(QStringLiteral("txt")), text.toUtf8()};
        const bool isSent = co_await self.uploads->uploadAndSendAttachment(file, chat);
        if (isSent && co_await self.drafts->loadDraft(chat) == text)
            co_await self.drafts->saveDraft(chat, {});
        co_return isSent;
    }
};
