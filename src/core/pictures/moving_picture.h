#pragma once

#include "core/async/task.h"
#include "core/pictures/picture_decoder.h"

class QThreadPool;

// Limits the memory of all moving pictures together.
class MovingPictureLimit {
public:
    // Reserves memory until the last copy of the result is destroyed. Null if too little is left.
    std::shared_ptr<void> reserve(const QSize& picture) const;

private:
    std::shared_ptr<qint64> m_pixels = std::make_shared<qint64>(0);
};

// Decodes the images of a moving picture one by one.
class MovingPicture : public KeptAlive {
public:
    // Decodes on `threads`.
    MovingPicture(const std::shared_ptr<PictureFrames>& frames, std::shared_ptr<void> reservation,
        std::shared_ptr<QThreadPool> threads);

    // Null after the last image.
    Task<std::optional<PictureFrames::Frame>> next();

private:
    std::shared_ptr<PictureFrames> m_frames;
    std::shared_ptr<void> m_reservation;
    std::shared_ptr<QThreadPool> m_threads;
};
