#pragma once

#include <QImage>

// Where a picture is.
struct PictureSource {
    QString address;
    bool isAvatar = false; // the company's own service keeps it; others may lie anywhere in the web
    int version = 0; // of an avatar; 0 while it is unknown

    // What stays when an avatar changes.
    QString place() const { return isAvatar ? address.section(u'?', 0, 0) : address; }

    // What doesn't.
    QString key() const
    {
        return version == 0 ? address : address + u' ' + QString::number(version);
    }

    bool operator==(const PictureSource&) const = default;
};

// How a picture is wanted.
struct PictureForm {
    QSize size = {}; // in pixels of the screen; empty: only the picture's own size is asked for
    qreal cornerRadius = 0; // of the whole size, also where the picture doesn't fill it
    bool isCropped = true; // so that it fills the size; otherwise it fits into it
    bool isRoundBelow = true; // and not only at its top

    bool operator==(const PictureForm&) const = default;
};

struct ShownPicture {
    QImage image = {}; // null when there is none
    QSize size = {}; // of the whole picture
    bool moves = false; // it is the first of several
    bool mayCome = false; // there is none now, which can change
};
