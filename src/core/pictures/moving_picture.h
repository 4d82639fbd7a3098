#pragma once

#include "core/async/task.h"
#include "core/pictures/picture_decoder.h"

class QThreadPool;

// A picture that moves, image by image. Each takes several times the memory of one of its images,
// so only so many do at the same time.
class MovingPicture : public KeptAlive {
public:
    // Where they are decoded, and how many pixels all of them have.
    struct Room {
        std::shared_ptr<QThreadPool> threads;
        std::shared_ptr<qint64> pixels = std::make_shared<qint64>(0);
    };

    // Null when others take all the room there is.
    static Task<std::shared_ptr<MovingPicture>> begin(
        QByteArray picture, PictureForm form, Room room);

    MovingPicture(const QByteArray& picture, const PictureForm& form, qint64 pixels, Room room);
    ~MovingPicture() override;

    // Nothing after the last one.
    Task<std::optional<PictureFrames::Frame>> next();

private:
    std::shared_ptr<PictureFrames> m_frames;
    qint64 m_pixels;
    Room m_room;
};
