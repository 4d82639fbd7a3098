#pragma once

#include "core/messaging/chat_message.h"

// What an attachment shows, told by its link alone.
MessageAttachment classifyAttachmentLink(const QString& text);
