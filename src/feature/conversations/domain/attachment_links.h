#pragma once

#include "feature/conversations/domain/chat_message.h"

// What an attachment shows, told by its link alone.
MessageAttachment classifyAttachmentLink(const QString& text);
