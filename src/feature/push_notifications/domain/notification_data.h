#pragma once

#include "core/domain/interlocutor.h"
#include "core/platform/desktop/toast_notification_service.h"

// The contents of a toast about a new text.
struct MessageNotificationData {
    Interlocutor interlocutor; // the conversation of the text
    QString messageId;
    QString text;
    QString sender; // the QV number
    std::optional<QString> senderName;
    std::optional<QString> conferenceName;

    bool operator==(const MessageNotificationData&) const = default;
};

enum class CallEvent : std::uint8_t { start, end };

// The contents of a toast about a call.
struct CallNotificationData {
    CallEvent event = CallEvent::start;
    QString meetingId;
    Interlocutor interlocutor;
    std::optional<QString> name; // of the caller or the group

    bool operator==(const CallNotificationData&) const = default;
};

// Return the toast without its picture.
Toast toastFor(const MessageNotificationData& data);
Toast toastFor(const CallNotificationData& data);
