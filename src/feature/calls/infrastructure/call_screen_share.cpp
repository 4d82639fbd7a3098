#include "feature/calls/infrastructure/call_screen_share.h"

#include "core/log/log.h"
#include "core/platform/capture/desktop_stream.h"
#include "core/platform/capture/display_stream.h"

using namespace Qt::StringLiterals;
using namespace std::chrono_literals;

// Sends at most about 15 pictures a second. A still picture is repeated for participants who begin
// to watch later.
static constexpr auto minInterval = 60ms;
static constexpr auto maxInterval = 500ms;

// Sharing fails if the window delivers no picture, or the server doesn't reply, within this time.
// There is no limit while the desktop asks the user to choose.
static constexpr auto answerTimeout = 10s;

CallScreenShare::CallScreenShare(
    const std::shared_ptr<MeetingService>& meetings, std::shared_ptr<Clock> clock)
    : m_clock(std::move(clock))
    , m_meeting(meetings->activeMeeting.subscribe([this](const auto& active) { follow(active); }))
{
    m_sendTimer.setSingleShot(true);
    QObject::connect(&m_sendTimer, &QTimer::timeout, &m_sendTimer, [this] { send(); });
}

void CallScreenShare::follow(const std::optional<ActiveMeeting>& active)
{
    const auto room = active ? active->room : nullptr;
    if (room == m_room)
        return;
    stopScreenShare();
    m_room = room;
}

Task<ApiResult<>> CallScreenShare::startScreenShare(QString source)
{
    const auto room = m_room;
    if (!room) {
        logError(u"Received in meeting event, but not in meeting"_s);
        co_return ScreenShareFailure();
    }
    if (m_starting)
        m_starting->completeOnce(ScreenShareCancelled());
    const FirstPicture first = m_starting.emplace();

    // Uses deleteLater(), because the last reference may be dropped while the stream emits a
    // signal.
    const Stream stream(source.isEmpty() ? static_cast<ScreenStream*>(new DesktopStream)
                                         : new DisplayStream(source),
        [](ScreenStream* dropped) { dropped->deleteLater(); });
    QObject::connect(stream.get(), &ScreenStream::pictureTaken, &m_sendTimer,
        [first](const QImage& picture) { first.completeOnce(picture); });
    QObject::connect(stream.get(), &ScreenStream::ended, &m_sendTimer,
        [first] { first.completeOnce(ScreenShareFailure()); });
    QObject::connect(stream.get(), &ScreenStream::cancelled, &m_sendTimer,
        [first] { first.completeOnce(ScreenShareCancelled()); });
    QObject::connect(stream.get(), &ScreenStream::unsupported, &m_sendTimer,
        [first] { first.completeOnce(ScreenShareUnsupported()); });
    Subscription timeout;
    if (!source.isEmpty())
        timeout
            = m_clock->after(answerTimeout, [first] { first.completeOnce(ScreenShareFailure()); });

    const ApiResult<QImage> picture = co_await first;
    if (m_starting == first)
        m_starting.reset();
    if (!picture) {
        if (!picture.error().as<ScreenShareCancelled>())
            logError(u"Error setting screen share status enabled=true"_s, *picture.error().error);
        co_return picture.error();
    }

    stopScreenShare();
    m_stream = stream;
    QObject::connect(stream.get(), &ScreenStream::pictureTaken, &m_sendTimer,
        [this](const QImage& next) { send(next); });
    QObject::connect(
        stream.get(), &ScreenStream::ended, &m_sendTimer, [this] { stopScreenShare(); });
    room->setPicturesOn(CallSource::screen, true, picture->size());
    send(*picture);
    if (co_await waitUntilSent())
        co_return {};
    if (m_stream != stream)
        co_return ScreenShareCancelled();
    logError(u"Error setting screen share status enabled=true"_s);
    stopScreenShare();
    co_return ScreenShareFailure();
}

// Waits until the server has accepted the screen. False after a timeout, or if sharing ends first.
Task<bool> CallScreenShare::waitUntilSent()
{
    const Promise<bool> sent = m_sending.emplace();
    const Subscription people = m_room->people.subscribe([sent](const CallPeople& present) {
        if (present.self.live(CallSource::screen))
            sent.completeOnce(true);
    });
    const Subscription timeout
        = m_clock->after(answerTimeout, [sent] { sent.completeOnce(false); });
    co_return co_await sent;
}

void CallScreenShare::send(const QImage& picture)
{
    m_latest = picture;
    if (!std::exchange(m_hasUnsent, true)) {
        const auto passed = std::chrono::milliseconds(
            m_sinceLast.isValid() ? m_sinceLast.elapsed() : minInterval.count());
        m_sendTimer.start(std::max(minInterval - passed, 0ms));
    }
}

void CallScreenShare::send()
{
    m_hasUnsent = false;
    m_sinceLast.start();
    m_sendTimer.start(maxInterval);
    m_room->showPicture(CallSource::screen, m_latest);
}

void CallScreenShare::stopScreenShare()
{
    if (m_starting)
        std::exchange(m_starting, {})->completeOnce(ScreenShareCancelled());
    const Stream stopped = std::exchange(m_stream, {});
    if (!stopped)
        return;
    stopped->disconnect(&m_sendTimer); // it may still emit signals
    m_sending->completeOnce(false);
    m_sendTimer.stop();
    m_latest = {};
    m_hasUnsent = false;
    m_room->setPicturesOn(CallSource::screen, false, {});
}
