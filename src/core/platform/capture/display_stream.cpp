#include "core/platform/capture/display_stream.h"

#include "core/platform/capture/screen_sources.h"

#include <QtConcurrent>

#include <algorithm>
#include <cstring>

using namespace std::chrono_literals;

static constexpr auto interval = 66ms; // 15 pictures a second

// Used in background threads, but never by two at the same time.
class DisplayStream::Grabber {
public:
    Frame grab(quint32 window)
    {
        const auto hasId = [&](const auto& listed) { return listed.id == window; };
        if (std::ranges::none_of(m_display.windows(), hasId))
            return {.isGone = true};
        return frameIfChanged(m_display.pictureOfWindow(window));
    }

    Frame grab(QRect screen) { return frameIfChanged(m_display.pictureOfScreen(screen)); }

private:
    Frame frameIfChanged(const QImage& picture)
    {
        const bool isSame = picture.size() == m_last.size()
            && std::memcmp(picture.constBits(), m_last.constBits(), size_t(picture.sizeInBytes()))
                == 0;
        if (picture.isNull() || isSame)
            return {};
        m_last = picture.copy();
        const bool fits
            = picture.width() <= maxSize.width() && picture.height() <= maxSize.height();
        return {
            fits ? m_last : picture.scaled(maxSize, Qt::KeepAspectRatio, Qt::SmoothTransformation)};
    }

    DisplayPictures m_display;
    QImage m_last;
};

DisplayStream::DisplayStream(const QString& source)
    : m_source(source)
    , m_grabber(std::make_shared<Grabber>())
{
    connect(&m_frame, &QFutureWatcherBase::finished, this, [this] {
        m_isGrabbing = false;
        publish(m_frame.result());
    });
    connect(&m_timer, &QTimer::timeout, this, &DisplayStream::takePicture);
    m_timer.start(interval);
}

void DisplayStream::takePicture()
{
    if (m_isGrabbing)
        return;
    bool isWindow = false;
    const quint32 window = m_source.toUInt(&isWindow);
    const QRect screen = isWindow ? QRect() : screenArea(m_source);
    if (!isWindow && screen.isEmpty())
        return publish({.isGone = true});
    m_isGrabbing = true;
    m_frame.setFuture(QtConcurrent::run([=, grabber = m_grabber] {
        return isWindow ? grabber->grab(window) : grabber->grab(screen);
    }));
}

void DisplayStream::publish(const Frame& frame)
{
    if (frame.isGone) {
        m_timer.stop();
        Q_EMIT ended();
    } else if (!frame.picture.isNull()) {
        Q_EMIT pictureTaken(frame.picture);
    }
}
