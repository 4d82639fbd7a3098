#include "core/platform/capture/display_stream.h"

#include "core/platform/capture/screen_sources.h"

#include <QtConcurrent>

#include <algorithm>
#include <cstring>

using namespace std::chrono_literals;

static constexpr auto interval = 66ms; // 15 pictures a second

// Takes pictures in a background thread, one at a time.
class DisplayStream::Eye {
public:
    Look lookAt(quint32 window)
    {
        const auto hasId = [&](const auto& shown) { return shown.id == window; };
        if (std::ranges::none_of(m_display.windows(), hasId))
            return {.isGone = true};
        return compare(m_display.pictureOfWindow(window));
    }

    Look lookAt(QRect screen) { return compare(m_display.pictureOfScreen(screen)); }

private:
    Look compare(const QImage& picture)
    {
        const bool isSame = picture.size() == m_last.size()
            && std::memcmp(picture.constBits(), m_last.constBits(), size_t(picture.sizeInBytes()))
                == 0;
        if (picture.isNull() || isSame)
            return {};
        m_last = picture.copy();
        const bool fits
            = picture.width() <= largest.width() && picture.height() <= largest.height();
        return {
            fits ? m_last : picture.scaled(largest, Qt::KeepAspectRatio, Qt::SmoothTransformation)};
    }

    DisplayPictures m_display;
    QImage m_last;
};

DisplayStream::DisplayStream(const QString& source)
    : m_source(source)
    , m_eye(std::make_shared<Eye>())
{
    connect(&m_look, &QFutureWatcherBase::finished, this, [this] { publish(m_look.result()); });
    connect(&m_clock, &QTimer::timeout, this, &DisplayStream::takePicture);
    m_clock.start(interval);
}

void DisplayStream::takePicture()
{
    if (m_look.isRunning())
        return;
    bool isWindow = false;
    const quint32 window = m_source.toUInt(&isWindow);
    if (isWindow)
        return m_look.setFuture(
            QtConcurrent::run([=, eye = m_eye] { return eye->lookAt(window); }));
    const QRect screen = screenArea(m_source);
    if (screen.isEmpty())
        return publish({.isGone = true});
    m_look.setFuture(QtConcurrent::run([=, eye = m_eye] { return eye->lookAt(screen); }));
}

void DisplayStream::publish(const Look& seen)
{
    if (seen.isGone) {
        m_clock.stop();
        Q_EMIT ended();
    } else if (!seen.picture.isNull()) {
        Q_EMIT pictureTaken(seen.picture);
    }
}
