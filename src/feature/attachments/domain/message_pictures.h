#pragma once

#include "core/async/task.h"

#include <QImage>

// How a picture is wanted.
struct PictureForm {
    QSize size; // in pixels of the screen
    qreal cornerRadius = 0;
    bool isCropped = true; // so that it fills the size; otherwise it fits into it
    bool isRoundBelow = true; // and not only at its top

    bool operator==(const PictureForm&) const = default;
};

struct ShownPicture {
    QImage image;
    bool moves = false; // it is the first of several
};

// A picture that moves, image by image.
class MovingPicture : public KeptAlive {
public:
    struct Image {
        QImage image;
        int milliseconds = 0; // for which it is shown
    };

    // Nothing after the last one.
    virtual Task<std::optional<Image>> next() = 0;
};

// The pictures that messages show. They are downloaded once, decoded as they are wanted, and kept
// as long as there is room.
class MessagePictures : public KeptAlive {
public:
    // Sees to it that a picture is here, and tells its size: an empty one for what is no picture
    // that can be shown, nothing when it can't be had now.
    virtual Task<std::optional<QSize>> fetch(QString address) = 0;

    // Null when it isn't at hand.
    virtual ShownPicture known(const QString& address, const PictureForm& form) = 0;

    // Null when there is none. It isn't decoded any more when the asker is gone.
    virtual Task<ShownPicture> picture(QString address, PictureForm form, std::weak_ptr<void> asker)
        = 0;

    // Null when others move that take all the room there is.
    virtual Task<std::shared_ptr<MovingPicture>> movingPicture(QString address, PictureForm form)
        = 0;
};
