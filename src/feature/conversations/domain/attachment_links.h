#pragma once

#include "feature/conversations/domain/chat_message.h"

// What an attachment shows, told by its link alone.
MessageAttachment classifyAttachmentLink(const QString& text);

// The type that a file's name promises, by its extension. A word without one is taken for it.
QString mimeTypeOfName(const QString& name);
