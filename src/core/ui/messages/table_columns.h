#pragma once

#include "core/ui/messages/message_text_parser.h"

#include <QFont>
#include <QList>
#include <QTextOption>

// Where the columns of pasted table rows begin: in each row behind the widest cell of all. A cell
// as long as a sentence pushes only its own row on.
QList<QTextOption::Tab> columnsOf(const std::vector<MessageTextPart>& parts, const QFont& font);
