#include "feature/calls/infrastructure/call_devices.h"

#include "core/log/log.h"

#include <algorithm>

using namespace Qt::StringLiterals;
using namespace std::chrono_literals;

static constexpr QSize pictureSize(1280, 720);

// A microphone that was on is switched on again if it comes back within this time.
static constexpr auto microphoneTimeout = 10s;

static QDeadlineTimer foreverIf(bool isWanted)
{
    return isWanted ? QDeadlineTimer(QDeadlineTimer::Forever) : QDeadlineTimer();
}

CallDevices::CallDevices(const std::shared_ptr<MeetingService>& meetings)
    : m_meeting(meetings->activeMeeting.subscribe([this](const auto& active) { follow(active); }))
{
}

void CallDevices::follow(const std::optional<ActiveMeeting>& active)
{
    m_isCameraOn = false;
    m_room = active ? active->room : nullptr;
    m_lacksMicrophone.set(false);
    // If two users call each other, the room may change during the call.
    const auto interlocutor = active ? std::optional(active->meeting.interlocutor) : std::nullopt;
    if (std::exchange(m_interlocutor, interlocutor) != interlocutor)
        m_isMuted = false;
    m_isMicrophoneOn = false;
    m_microphoneDeadline = foreverIf(m_room && !m_isMuted);
    if (!m_room) {
        m_notSent = {};
        m_camera.reset();
        m_sound.reset();
        m_options.set({});
        return;
    }
    m_notSent = m_room->notSent.subscribe([this](CallSource source) {
        if (source == CallSource::camera)
            handleCameraLoss(true);
    });
    if (m_camera) {
        m_camera->stop();
        m_sound->connectTo(m_room->voices());
        return updateMicrophone();
    }
    m_sound = std::make_unique<SoundDevices>();
    m_sound->connectTo(m_room->voices());
    QObject::connect(m_sound.get(), &SoundDevices::changed, m_sound.get(), [this] { update(); });
    m_camera = std::make_unique<Camera>();
    QObject::connect(m_camera.get(), &Camera::devicesChanged, m_camera.get(), [this] { update(); });
    QObject::connect(m_camera.get(), &Camera::failed, m_camera.get(),
        [this] { handleCameraLoss(m_hasPicture); });
    QObject::connect(
        m_camera.get(), &Camera::pictureTaken, m_camera.get(), [this](const QImage& picture) {
            m_hasPicture = true;
            if (m_isCameraOn)
                m_room->showPicture(CallSource::camera, picture);
        });
    update();
}

void CallDevices::handleCameraLoss(bool hasWorked)
{
    setCameraEnabled(false);
    m_cameraLost.publish(hasWorked);
}

// Without a microphone nothing may be sent: the sound server would record the speakers instead.
void CallDevices::updateMicrophone()
{
    if (!m_sound->areMicrophonesKnown())
        return;
    const bool isMissing = m_sound->devices(SoundKind::microphone).empty();
    if (isMissing && !lacksMicrophone.value()) {
        // If there are no speakers either, the sound server is missing and may be restarting.
        const bool isExpected
            = m_isMicrophoneOn || (!m_isMuted && m_sound->devices(SoundKind::speaker).empty());
        m_microphoneDeadline = isExpected ? QDeadlineTimer(microphoneTimeout) : QDeadlineTimer();
        switchMicrophone(false);
    } else if (!isMissing && !std::exchange(m_microphoneDeadline, {}).hasExpired()) {
        switchMicrophone(true);
    }
    m_lacksMicrophone.set(isMissing);
}

void CallDevices::switchMicrophone(bool isOn)
{
    m_room->setMicrophoneOn(isOn);
    m_isMicrophoneOn = isOn;
}

void CallDevices::update()
{
    updateMicrophone();
    std::vector<MediaDeviceOption> next;
    const auto cameras = m_camera->devices();
    next.reserve(cameras.size());
    const CameraDevice* used = findCamera(cameras, m_chosenCamera, CameraSide::front);
    for (const CameraDevice& camera : cameras) {
        next.push_back(
            {MediaDeviceOption::VideoInput, camera.id, camera.name, camera.id == used->id,
                camera.place == CameraSide::front, camera.place == CameraSide::back});
    }
    for (const auto& [kind, soundKind] :
        {std::pair(MediaDeviceOption::AudioInput, SoundKind::microphone),
            std::pair(MediaDeviceOption::AudioOutput, SoundKind::speaker)}) {
        for (const SoundDevice& device : m_sound->devices(soundKind))
            next.push_back(
                {kind, device.id, device.name, device.id == m_sound->current(soundKind)});
    }
    std::erase_if(next,
        [](const auto& option) { return option.deviceId.isEmpty() || option.label.isEmpty(); });
    m_options.set(std::move(next));
}

bool CallDevices::setCameraEnabled(bool isEnabled)
{
    if (!m_room || isEnabled == m_isCameraOn)
        return m_room != nullptr;
    if (!isEnabled) {
        m_camera->stop();
        m_room->setPicturesOn(CallSource::camera, false, pictureSize);
    } else {
        m_hasPicture = false;
        const auto& all = options.value();
        const auto camera = std::ranges::find_if(all, [](const MediaDeviceOption& option) {
            return option.kind == MediaDeviceOption::VideoInput && option.isSelected;
        });
        if (camera == all.end() || !m_camera->start(camera->deviceId, pictureSize)) {
            m_camera->stop();
            logError(u"Error setting camera status enabled=true: there is none"_s);
            return false;
        }
        m_room->setPicturesOn(CallSource::camera, true, pictureSize);
    }
    m_isCameraOn = isEnabled;
    return true;
}

bool CallDevices::setMicrophoneEnabled(bool isEnabled)
{
    if (!m_room)
        return false;
    m_isMuted = !isEnabled;
    if (!m_sound->areMicrophonesKnown()) {
        m_microphoneDeadline = foreverIf(isEnabled);
        return true;
    }
    if (isEnabled && lacksMicrophone.value()) {
        logError(u"Error setting microphone status enabled=true: there is none"_s);
        return false;
    }
    m_microphoneDeadline = {};
    switchMicrophone(isEnabled);
    return true;
}

bool CallDevices::select(const MediaDeviceOption& option)
{
    if (!m_room)
        return false;
    if (option.kind != MediaDeviceOption::VideoInput) {
        m_sound->choose(option.kind == MediaDeviceOption::AudioInput ? SoundKind::microphone
                                                                     : SoundKind::speaker,
            option.deviceId);
        return true;
    }
    m_chosenCamera = option.deviceId;
    update();
    const bool isDone = !m_isCameraOn || m_camera->start(option.deviceId, pictureSize);
    if (!isDone)
        logError(u"Error setting video input device="_s + option.label);
    return isDone;
}
