#pragma once

#include "core/text/text_search.h"
#include "core/ui/messages/message_text_parser.h"

// The text around a search's first match in a message, on one line.
struct MessageMatch {
    QString text;
    TextRange match;

    // The parts of `text` in their order, with the match marked. Emoticons are marked as a whole.
    // The parts refer to the characters of `text`.
    std::vector<MessageTextPart> parts() const;
};

std::optional<MessageMatch> findInMessage(const QString& message, const QString& pattern);

// Leaves only `length` characters before the marked parts, after "...".
std::vector<MessageTextPart> withShortBeginning(
    std::vector<MessageTextPart> parts, qsizetype length);
