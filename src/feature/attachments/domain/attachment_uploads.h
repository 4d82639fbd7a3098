#pragma once

#include "core/async/task.h"
#include "core/domain/interlocutor.h"
#include "core/platform/files/platform_file.h"

// Uploads files to the user's drive and sends links to them in a chat.
class AttachmentUploadService : public KeptAlive {
public:
    // Returns false if the upload failed. TransferStates contains the outcome, too.
    virtual Task<bool> uploadAndSendAttachment(PlatformAbstractFile file, Interlocutor chat) = 0;
};
