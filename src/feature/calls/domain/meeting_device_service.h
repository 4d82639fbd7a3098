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
    bool isFront = false; // a phone's camera, and where it is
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

    // In the order of their kinds. None without a call.
    const ValueStream<std::vector<MediaDeviceOption>> options = m_options;

    // There is none for the call, so that the others hear nothing.
    const ValueStream<bool> lacksMicrophone = m_lacksMicrophone;

    // It was on and can't be used, is gone, or isn't sent. Now it is off. False when there was no
    // picture at all.
    const Stream<bool> cameraLost = m_cameraLost;

    // False when there is no such device. A call begins with the microphone on and the camera off.
    virtual bool setCameraEnabled(bool isEnabled) = 0;
    virtual bool setMicrophoneEnabled(bool isEnabled) = 0;

    virtual bool select(const MediaDeviceOption& option) = 0;
};
