#pragma once

#include "core/async/task.h"
#include "core/domain/interlocutor.h"
#include "core/platform/files/platform_file.h"

// The files that the user sends. Each goes to the user's drive, and a link to it into the chat.
class AttachmentUploadService : public KeptAlive {
public:
    // Returns at once: the chat tells what becomes of it.
    virtual void uploadAndSendAttachment(const PlatformAbstractFile& file, const Interlocutor& chat)
        = 0;
};
