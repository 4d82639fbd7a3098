#pragma once

#include "core/domain/interlocutor.h"
#include "core/platform/desktop/toast_notification_service.h"

// What a toast tells of a new text.
struct MessageNotificationData {
    Interlocutor interlocutor; // whose conversation the text belongs to
    QString messageId;
    QString text;
    QString sender; // the number
    std::optional<QString> senderName;
    std::optional<QString> conferenceName;

    bool operator==(const MessageNotificationData&) const = default;
};

enum class CallEvent : std::uint8_t { start, end };

// The same of a call.
struct CallNotificationData {
    CallEvent event = CallEvent::start;
    QString meetingId;
    Interlocutor interlocutor;
    std::optional<QString> name; // of who calls

    bool operator==(const CallNotificationData&) const = default;
};

// What the desktop shows of it, except the picture.
Toast toastFor(const MessageNotificationData& data);
Toast toastFor(const CallNotificationData& data);
