#pragma once

#include "core/platform/files/file_picker_service.h"
#include "feature/attachments/domain/attachment_uploads.h"

// Lets the user choose a file and sends it to the chat for which it was chosen, whatever the window
// shows by then.
struct AttachFileUseCase {
    std::shared_ptr<FilePickerService> files;
    std::shared_ptr<AttachmentUploadService> uploads;

    Task<> operator()(this AttachFileUseCase self, Interlocutor chat, QString title)
    {
        if (const auto file = co_await self.files->pickFile(title))
            self.uploads->uploadAndSendAttachment(*file, chat);
    }
};
