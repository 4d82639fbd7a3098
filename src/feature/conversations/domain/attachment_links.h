#pragma once

#include "feature/conversations/domain/chat_message.h"

// Determines the kind of an attachment from its link alone.
MessageAttachment classifyAttachmentLink(const QString& text);

// The MIME type for the extension of a file name. A name without an extension is used as the
// extension.
QString mimeTypeOfName(const QString& name);
