#pragma once

#include "core/platform/files/file_picker_service.h"
#include "feature/attachments/domain/attachment_uploads.h"

// Lets the user choose a file that matches `filter` and sends it to `chat`, even if another chat is
// open by then.
struct AttachFileUseCase {
    std::shared_ptr<FilePickerService> files;
    std::shared_ptr<AttachmentUploadService> uploads;

    Task<> operator()(
        this AttachFileUseCase self, Interlocutor chat, QString title, FileFilter filter = {})
    {
        if (const auto file = co_await self.files->pickFile(title, filter))
            std::ignore = self.uploads->uploadAndSendAttachment(*file, chat);
    }
};
