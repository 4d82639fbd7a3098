#pragma once

#include <QString>

#ifndef Q_MOC_RUN
#include <span>
#endif

// A code that is shown as a small picture in messages.
struct Emoticon {
    QStringView code;
    QStringView name; // of its picture; several codes may share one
    bool isHidden = false; // not offered to writers

    // What recently used emoticons are stored by.
    QString assetPath() const;
    // Of the picture that the program has.
    QString resource() const;
};

std::span<const Emoticon> allEmoticons();

// Nothing for a text that is no code. Capital and small letters differ.
const Emoticon* findEmoticon(QStringView code);
