#pragma once

#include "feature/attachments/domain/attachment_uploads.h"
#include "feature/attachments/domain/clipboard_content.h"
#include "feature/conversations/domain/message_draft_repository.h"

// Sends a text that is too long for a message. It stays the chat's draft until it is uploaded.
struct SendAsFileUseCase {
    std::shared_ptr<AttachmentUploadService> uploads;
    std::shared_ptr<MessageDraftRepository> drafts;

    Task<> operator()(this SendAsFileUseCase self, Interlocutor chat, QString text)
    {
        const PlatformAbstractFile file{clipboardFileName(QStringLiteral("txt")), text.toUtf8()};
        if (co_await self.uploads->uploadAndSendAttachment(file, chat))
            co_await self.drafts->removeSentDraft({chat, text});
    }
};
