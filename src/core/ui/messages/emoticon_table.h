#pragma once

#include <QString>

#ifndef Q_MOC_RUN
#include <span>
#endif

// A code that is shown as a small picture in messages.
struct Emoticon {
    QStringView code;
    QStringView name; // of the picture; several codes can have the same picture
    bool isHidden = false; // not offered in the emoticon picker

    // Recently used emoticons are stored with this path.
    QString assetPath() const;
    // The path of the program's own picture.
    QString resource() const;
};

std::span<const Emoticon> allEmoticons();

// Null if `code` isn't the code of an emoticon. Case-sensitive.
const Emoticon* findEmoticon(QStringView code);
