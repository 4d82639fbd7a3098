#pragma once

#include "core/async/stream.h"

#include <QObject>

#ifndef Q_MOC_RUN
#include <vector>
#endif

struct MediaDeviceOption {
    Q_GADGET
    Q_PROPERTY(MediaDeviceOption::Kind kind MEMBER kind)
    Q_PROPERTY(QString deviceId MEMBER deviceId)
    Q_PROPERTY(QString label MEMBER label)
    Q_PROPERTY(bool isSelected MEMBER isSelected)
    Q_PROPERTY(bool isFront MEMBER isFront)
    Q_PROPERTY(bool isBack MEMBER isBack)

public:
    enum Kind { VideoInput, AudioInput, AudioOutput };
    Q_ENUM(Kind)

    Kind kind = VideoInput;
    QString deviceId;
    QString label;
    bool isSelected = false; // the call uses it
    bool isFront = false; // a phone's front camera
    bool isBack = false;

    QString key() const { return QString::number(kind) + deviceId; }

    bool operator==(const MediaDeviceOption&) const = default;
};

// The microphones, speakers and cameras for the active call.
class MeetingDeviceService {
protected:
    ValuePublisher<std::vector<MediaDeviceOption>> m_options{{}};
    ValuePublisher<bool> m_lacksMicrophone{false};
    StreamPublisher<bool> m_cameraLost;

public:
    virtual ~MeetingDeviceService() = default;

    // Sorted by kind. Empty without a call.
    const ValueStream<std::vector<MediaDeviceOption>> options = m_options;

    // Whether the user is in a call without a microphone.
    const ValueStream<bool> lacksMicrophone = m_lacksMicrophone;

    // Emitted when the camera is switched off because it failed or was unplugged, or because the
    // server refused its pictures. The value is false if the camera never delivered a picture.
    const Stream<bool> cameraLost = m_cameraLost;

    // These return false if there is no such device. A call begins with the microphone on and the
    // camera off.
    virtual bool setCameraEnabled(bool isEnabled) = 0;
    virtual bool setMicrophoneEnabled(bool isEnabled) = 0;

    virtual bool select(const MediaDeviceOption& option) = 0;
};
