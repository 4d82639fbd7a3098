#include "feature/calls/presentation/call_controls_cubit.h"

#include "core/di/service_container.h"
#include "core/platform/mobile_platform.h"

#include <algorithm>

using namespace std::chrono_literals;

CallControlsCubit::CallControlsCubit(QObject* parent)
    : StateHolder({}, parent)
    , m_devices(services().resolve<MeetingDeviceService>())
    , m_screenShare(services().resolve<ScreenShareService>())
    , m_clock(services().resolve<Clock>())
    , m_optionChanges(
          m_devices->options.subscribe([this](const auto& options) { takeOptions(options); }))
    , m_cameraLoss(m_devices->cameraLost.subscribe([this](bool hasWorked) {
        hasWorked ? tell(&CallControlsState::hasFailed) : tellOpened(false);
    }))
    , m_microphoneLack(m_devices->lacksMicrophone.subscribe([this](bool isMissing) {
        if (isMissing)
            tell(&CallControlsState::lacksMicrophone);
    }))
    , m_activeMeeting(services().resolve<MeetingService>()->activeMeeting.subscribe(
          [this](const std::optional<ActiveMeeting>& active) {
              m_people = {};
              if (!active)
                  return;
              m_people = active->room->people.subscribe([this](const CallPeople& people) {
                  change([&](CallControlsState& next) {
                      next.cameraOn = people.self.live(CallSource::camera);
                      next.microphoneOn = people.self.live(CallSource::microphone);
                      next.screenShareOn = people.self.live(CallSource::screen);
                      next.isConnected = people.isConnected;
                  });
              });
          }))
{
}

void CallControlsCubit::takeOptions(const std::vector<MediaDeviceOption>& options)
{
    m_options.setItems(options);
    change([&](CallControlsState& next) {
        next.usesBackCamera = std::ranges::any_of(
            options, [](const auto& option) { return option.isBack && option.isSelected; });
    });
}

void CallControlsCubit::tell(bool CallControlsState::* problem)
{
    change([&](CallControlsState& next) {
        next.hasFailed = next.lacksMicrophone = next.lacksScreens = false;
        if (problem)
            next.*problem = true;
    });
    m_noticeEnd = problem ? m_clock->after(3s, [this] { tell(); }) : Subscription();
}

void CallControlsCubit::tellOpened(bool isCameraOpen)
{
    tell(isCameraOpen || isMobilePlatform() ? nullptr : &CallControlsState::hasFailed);
    if (!isCameraOpen && isMobilePlatform())
        Q_EMIT cameraAccessDenied();
}

void CallControlsCubit::toggleCamera()
{
    tellOpened(m_devices->setCameraEnabled(!state().cameraOn));
}

void CallControlsCubit::toggleMicrophone()
{
    const bool isOpen = m_devices->setMicrophoneEnabled(!state().microphoneOn);
    tell(isOpen || isMobilePlatform() ? nullptr : &CallControlsState::lacksMicrophone);
    if (!isOpen && isMobilePlatform())
        Q_EMIT microphoneAccessDenied();
}

bool CallControlsCubit::chooseScreenShareSource()
{
    tell();
    if (!m_screenShare->isChosenByDesktop())
        return false;
    deliver(m_screenShare->startScreenShare({}), this, [this](const ApiResult<>& result) {
        if (result || result.error().as<ScreenShareGivenUp>())
            tell();
        else if (result.error().as<ScreenShareUnsupported>())
            tell(&CallControlsState::lacksScreens);
        else
            tell(&CallControlsState::hasFailed);
    });
    return true;
}

void CallControlsCubit::select(const MediaDeviceOption& option)
{
    tell(m_devices->select(option) ? nullptr : &CallControlsState::hasFailed);
}
