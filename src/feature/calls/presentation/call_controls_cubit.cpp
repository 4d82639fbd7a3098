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
          m_devices->options.subscribe([this](const auto& options) { updateOptions(options); }))
    , m_cameraLoss(m_devices->cameraLost.subscribe([this](bool hasWorked) {
        hasWorked ? showProblem(cameraProblem()) : showCameraResult(false);
    }))
    , m_microphoneLack(m_devices->lacksMicrophone.subscribe([this](bool isMissing) {
        if (isMissing)
            showProblem(&CallControlsState::lacksMicrophone);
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

void CallControlsCubit::updateOptions(const std::vector<MediaDeviceOption>& options)
{
    m_options.setItems(options);
    change([&](CallControlsState& next) {
        next.usesBackCamera = std::ranges::any_of(
            options, [](const auto& option) { return option.isBack && option.isSelected; });
    });
}

void CallControlsCubit::showProblem(bool CallControlsState::* problem)
{
    change([&](CallControlsState& next) {
        next.hasFailed = next.lacksMicrophone = next.lacksCamera = next.lacksScreens = false;
        if (problem)
            next.*problem = true;
    });
    m_noticeTimer = problem ? m_clock->after(3s, [this] { showProblem(); }) : Subscription();
}

bool CallControlsState::* CallControlsCubit::cameraProblem() const
{
    const bool hasCamera = std::ranges::any_of(m_options.items(),
        [](const auto& option) { return option.kind == MediaDeviceOption::VideoInput; });
    return hasCamera ? &CallControlsState::hasFailed : &CallControlsState::lacksCamera;
}

void CallControlsCubit::showCameraResult(bool isCameraOpen)
{
    showProblem(isCameraOpen || isMobilePlatform() ? nullptr : cameraProblem());
    if (!isCameraOpen && isMobilePlatform())
        Q_EMIT cameraAccessDenied();
}

void CallControlsCubit::toggleCamera()
{
    showCameraResult(m_devices->setCameraEnabled(!state().cameraOn));
}

void CallControlsCubit::toggleMicrophone()
{
    const bool isOpen = m_devices->setMicrophoneEnabled(!state().microphoneOn);
    showProblem(isOpen || isMobilePlatform() ? nullptr : &CallControlsState::lacksMicrophone);
    if (!isOpen && isMobilePlatform())
        Q_EMIT microphoneAccessDenied();
}

bool CallControlsCubit::chooseScreenShareSource()
{
    showProblem();
    if (!m_screenShare->isChosenByDesktop())
        return false;
    deliver(m_screenShare->startScreenShare({}), this, [this](const ApiResult<>& result) {
        if (result || result.error().as<ScreenShareCancelled>())
            showProblem();
        else if (result.error().as<ScreenShareUnsupported>())
            showProblem(&CallControlsState::lacksScreens);
        else
            showProblem(&CallControlsState::hasFailed);
    });
    return true;
}

void CallControlsCubit::select(const MediaDeviceOption& option)
{
    showProblem(m_devices->select(option) ? nullptr : &CallControlsState::hasFailed);
}
