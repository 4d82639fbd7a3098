#pragma once

#include "core/async/clock.h"
#include "core/state/state_holder.h"
#include "core/ui/lists/keyed_list_model.h"
#include "feature/calls/domain/meeting_device_service.h"
#include "feature/calls/domain/meeting_service.h"
#include "feature/calls/domain/screen_share_service.h"

#include <QtQml/qqmlregistration.h>

class DeviceOptionsModel : public KeyedListModel<MediaDeviceOption, &MediaDeviceOption::key> {
    Q_OBJECT

public:
    using KeyedListModel::KeyedListModel;
};

struct CallControlsState {
    Q_GADGET
    QML_VALUE_TYPE(callControlsState)
    Q_PROPERTY(bool cameraOn MEMBER cameraOn)
    Q_PROPERTY(bool microphoneOn MEMBER microphoneOn)
    Q_PROPERTY(bool screenShareOn MEMBER screenShareOn)
    Q_PROPERTY(bool usesBackCamera MEMBER usesBackCamera)
    Q_PROPERTY(bool isConnected MEMBER isConnected)
    Q_PROPERTY(bool hasFailed MEMBER hasFailed)
    Q_PROPERTY(bool lacksMicrophone MEMBER lacksMicrophone)
    Q_PROPERTY(bool lacksCamera MEMBER lacksCamera)
    Q_PROPERTY(bool lacksScreens MEMBER lacksScreens)

public:
    bool cameraOn = false;
    bool microphoneOn = false;
    bool screenShareOn = false;
    bool usesBackCamera = false; // of a phone
    bool isConnected = true;
    // The latest problem, which is shown for some seconds. At most one of these is true.
    bool hasFailed = false;
    bool lacksMicrophone = false;
    bool lacksCamera = false;
    bool lacksScreens = false; // the desktop doesn't support screen sharing

    bool operator==(const CallControlsState&) const = default;
};

// The user's camera, microphone and speaker in the active call.
class CallControlsCubit : public StateHolder<CallControlsState> {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(CallControlsState state READ state NOTIFY stateChanged)
    Q_PROPERTY(QAbstractItemModel* devices READ devices CONSTANT)

public:
    explicit CallControlsCubit(QObject* parent = nullptr);

    QAbstractItemModel* devices() { return &m_options; }

    Q_INVOKABLE void toggleCamera();
    Q_INVOKABLE void toggleMicrophone();
    // Opens the desktop's own dialog. Returns false if there is none, so that the caller shows one.
    Q_INVOKABLE bool chooseScreenShareSource();
    Q_INVOKABLE void select(const MediaDeviceOption& option);

Q_SIGNALS:
    // Emitted only on phones, where a device can't be opened if the user has denied access to it.
    void cameraAccessDenied();
    void microphoneAccessDenied();

private:
    void updateOptions(const std::vector<MediaDeviceOption>& options);
    void showProblem(bool CallControlsState::* problem = nullptr);
    bool CallControlsState::* cameraProblem() const;
    void showCameraResult(bool isCameraOpen);

    std::shared_ptr<MeetingDeviceService> m_devices;
    std::shared_ptr<ScreenShareService> m_screenShare;
    std::shared_ptr<Clock> m_clock;
    DeviceOptionsModel m_options;
    Subscription m_optionChanges;
    Subscription m_cameraLoss;
    Subscription m_noticeTimer;
    Subscription m_microphoneLack;
    Subscription m_people;
    Subscription m_activeMeeting;
};
