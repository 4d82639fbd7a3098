#pragma once

#include "core/text/text_search.h"
#include "core/ui/messages/message_text_parser.h"

// The text around the first place of a message that a search has found, on one line.
struct MessageMatch {
    QString text;
    TextRange match;

    // In their order; what was found is marked, whole pictures too. They point into the text.
    std::vector<MessageTextPart> parts() const;
};

std::optional<MessageMatch> findInMessage(const QString& message, const QString& pattern);

// Leaves only so many characters before what is marked, after dots.
std::vector<MessageTextPart> withShortBeginning(
    std::vector<MessageTextPart> parts, qsizetype length);
