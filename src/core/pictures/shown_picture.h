#pragma once

#include <QImage>

// The address of a picture.
struct PictureSource {
    QString address;
    bool isAvatar = false; // from the company's avatar service; false: from any website
    int version = 0; // of an avatar; 0 while it is unknown

    // The same for all versions of an avatar.
    QString addressWithoutVersion() const
    {
        return isAvatar ? address.section(u'?', 0, 0) : address;
    }

    // Different for each version of an avatar.
    QString key() const
    {
        return version == 0 ? address : address + u' ' + QString::number(version);
    }

    bool operator==(const PictureSource&) const = default;
};

// The size and shape in which a picture is shown.
struct PictureForm {
    QSize size = {}; // physical pixels; empty: read only the picture's own size
    qreal cornerRadius = 0; // of the whole area, even if the picture doesn't fill it
    bool isCropped = true; // fills the whole size; otherwise fits into it
    bool isRoundBelow = true; // also rounds the corners at the bottom

    bool operator==(const PictureForm&) const = default;
};

struct ShownPicture {
    QImage image = {}; // null if there is no picture
    QSize size = {}; // of the whole picture
    bool moves = false; // `image` is the first frame of an animation
    bool mayLoadLater = false; // it can't be loaded now, but maybe later
};
