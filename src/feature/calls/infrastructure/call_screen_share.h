#pragma once

#include "core/async/race.h"
#include "core/platform/capture/screen_stream.h"
#include "feature/calls/domain/meeting_service.h"
#include "feature/calls/domain/screen_share_service.h"

#include <QElapsedTimer>
#include <QTimer>

// Sharing ends with the call, or when the shared window is closed.
class CallScreenShare : public ScreenShareService, public KeptAlive {
public:
    CallScreenShare(const std::shared_ptr<MeetingService>& meetings, std::shared_ptr<Clock> clock);

    bool isChosenByDesktop() const override { return ScreenSources::areChosenByDesktop(); }
    Task<std::vector<ScreenSource>> windows() override { return m_sources.windows(); }
    Task<std::vector<ScreenSource>> screens() override { return m_sources.screens(); }
    Task<ApiResult<>> startScreenShare(QString source) override;
    void stopScreenShare() override;

private:
    using Stream = std::shared_ptr<ScreenStream>;
    using FirstPicture = Promise<ApiResult<QImage>>;

    void follow(const std::optional<ActiveMeeting>& active);
    void send(const QImage& picture);
    void send();
    Task<bool> waitUntilSent();

    ScreenSources m_sources;
    std::shared_ptr<Clock> m_clock;
    std::shared_ptr<CallRoom> m_room; // of the active call
    std::optional<FirstPicture> m_starting;
    std::optional<Promise<bool>> m_sending; // true as soon as the server has accepted the screen
    Stream m_stream; // the shared window or screen
    QImage m_latest;
    bool m_hasUnsent = false; // m_latest hasn't been sent yet
    QElapsedTimer m_sinceLast;
    QTimer m_sendTimer;
    Subscription m_meeting;
};
