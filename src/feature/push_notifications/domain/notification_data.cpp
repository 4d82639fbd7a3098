#include "feature/push_notifications/domain/notification_data.h"

#include <QCoreApplication>

namespace {

struct Texts {
    Q_DECLARE_TR_FUNCTIONS(Notifications)
};

constexpr qsizetype maxTitleLength = 100;
constexpr qsizetype maxTextLength = 1000;

QString shortened(const QString& text, qsizetype maxLength)
{
    if (text.size() <= maxLength)
        return text;
    QString beginning = text.first(maxLength - 2);
    if (beginning.back().isHighSurrogate())
        beginning.chop(1); // half of a surrogate pair
    return beginning + QStringLiteral("...");
}

Toast toastOf(const QString& title, const QString& text)
{
    return {.title = shortened(title, maxTitleLength),
        .text = shortened(text, maxTextLength),
        .clickLabel = Texts::tr("Open")};
}

} // namespace

Toast toastFor(const MessageNotificationData& data)
{
    const QString name = data.senderName.value_or(data.sender);
    if (!data.interlocutor.isConference())
        return toastOf(name, data.text);
    return toastOf(data.conferenceName ? Texts::tr("%1 to %2").arg(name, *data.conferenceName)
                                       : Texts::tr("%1 to Group Chat").arg(name),
        data.text);
}

Toast toastFor(const CallNotificationData& data)
{
    const QString unknown
        = data.interlocutor.isConference() ? Texts::tr("Group Chat") : Texts::tr("Unknown contact");
    const bool isRinging = data.event == CallEvent::start;
    Toast toast = toastOf(
        isRinging ? Texts::tr("Incoming audio-video call") : Texts::tr("Audio-video call ended"),
        data.name.value_or(unknown));
    toast.staysOpen = isRinging;
    return toast;
}
