#pragma once

#include "core/async/task.h"
#include "core/pictures/picture_decoder.h"

class QThreadPool;

// What all pictures that move take together.
class MovingRoom {
public:
    // Until the last copy is dropped. Null when others take all the room there is.
    std::shared_ptr<void> take(const QSize& picture) const;

private:
    std::shared_ptr<qint64> m_pixels = std::make_shared<qint64>(0);
};

// A picture that moves, image by image.
class MovingPicture : public KeptAlive {
public:
    // It is decoded on these threads.
    MovingPicture(const std::shared_ptr<PictureFrames>& frames, std::shared_ptr<void> room,
        std::shared_ptr<QThreadPool> threads);

    // Nothing after the last one.
    Task<std::optional<PictureFrames::Frame>> next();

private:
    std::shared_ptr<PictureFrames> m_frames;
    std::shared_ptr<void> m_room;
    std::shared_ptr<QThreadPool> m_threads;
};
