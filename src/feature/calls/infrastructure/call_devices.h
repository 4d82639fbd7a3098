#pragma once

#include "core/platform/capture/camera.h"
#include "feature/calls/domain/meeting_device_service.h"
#include "feature/calls/domain/meeting_service.h"
#include "feature/calls/infrastructure/media/sound_devices.h"

#include <QDeadlineTimer>

// Opens and watches the devices only during calls.
class CallDevices : public MeetingDeviceService {
public:
    explicit CallDevices(const std::shared_ptr<MeetingService>& meetings);

    bool setCameraEnabled(bool isEnabled) override;
    bool setMicrophoneEnabled(bool isEnabled) override;
    bool select(const MediaDeviceOption& option) override;

private:
    void follow(const std::optional<ActiveMeeting>& active);
    void updateMicrophone();
    void switchMicrophone(bool isOn);
    void handleCameraLoss(bool hasWorked);
    void update();

    std::shared_ptr<CallRoom> m_room; // of the active call
    std::unique_ptr<SoundDevices> m_sound;
    std::unique_ptr<Camera> m_camera;
    QString m_chosenCamera; // empty: a phone's front camera, or the first one
    bool m_isCameraOn = false;
    bool m_hasPicture = false; // since the camera was switched on
    std::optional<Interlocutor> m_interlocutor; // of the active call
    bool m_isMuted = false; // by the user
    bool m_isMicrophoneOn = false;
    QDeadlineTimer m_microphoneDeadline; // a microphone that appears until then is switched on
    Subscription m_notSent;
    Subscription m_meeting;
};
