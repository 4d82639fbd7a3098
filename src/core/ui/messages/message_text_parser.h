#pragma once

#include "core/ui/messages/emoticon_table.h"

#ifndef Q_MOC_RUN
#include <vector>
#endif

// A part of a message: plain text, the code of an emoticon, or a link.
struct MessageTextPart {
    QStringView text; // as it was written
    const Emoticon* emoticon = nullptr;
    QString link = {}; // the address that the link opens
    bool isMarked = false; // matched by a search

    bool operator==(const MessageTextPart&) const = default;
};

enum class MessageLinks : bool { ignored, shown };

// Emoticons are shown as pictures, which is slow. After this many, their codes stay text.
constexpr int maxPictures = 200;

// Returns the parts in their order. They cover the whole text and refer to its characters.
std::vector<MessageTextPart> parseMessageText(
    QStringView text, MessageLinks links = MessageLinks::shown);
