#pragma once

#include "core/text/text_search.h"
#include "core/ui/messages/message_text_parser.h"

// The text around a search's first match in a message, on one line.
struct MessageMatch {
    QString text;
    TextRange match;

    // The parts of `text` in their order, with the match marked. Emoticons are marked as a whole.
    // The parts point into `text` and are invalid after it is destroyed.
    std::vector<MessageTextPart> parts() const;
};

std::optional<MessageMatch> findInMessage(const QString& message, const QString& pattern);

// Shortens the text before the marked parts to its last `length` characters and puts "..." in
// front.
std::vector<MessageTextPart> withShortBeginning(
    std::vector<MessageTextPart> parts, qsizetype length);
