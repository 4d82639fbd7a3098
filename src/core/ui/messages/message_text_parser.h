#pragma once

#include "core/ui/messages/emoticon_table.h"

#ifndef Q_MOC_RUN
#include <vector>
#endif

// A piece of a message's text: plain, a code that is shown as its picture, or a link.
struct MessageTextPart {
    QStringView text; // as it was written
    const Emoticon* emoticon = nullptr;
    QString link = {}; // the address that it opens
    bool isMarked = false; // what a search has found

    bool operator==(const MessageTextPart&) const = default;
};

enum class MessageLinks : bool { ignored, shown };

// Each picture has its price: the codes after this many are left as they are.
constexpr int maximumPictures = 200;

// The parts of the text in their order, which together are the whole text. They point into it.
std::vector<MessageTextPart> parseMessageText(
    QStringView text, MessageLinks links = MessageLinks::shown);
