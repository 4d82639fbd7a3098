#pragma once

#include "core/async/task.h"
#include "core/domain/interlocutor.h"
#include "core/platform/files/platform_file.h"

// Uploads files to the user's drive and sends links to them in a chat.
class AttachmentUploadService : public KeptAlive {
public:
    // Starts the upload and returns at once. TransferStates contains the outcome.
    virtual void uploadAndSendAttachment(const PlatformAbstractFile& file, const Interlocutor& chat)
        = 0;
};
