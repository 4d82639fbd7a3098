#include "feature/push_notifications/domain/push_notification_handler.h"

#include "core/log/log.h"

#include <algorithm>

using namespace Qt::StringLiterals;

std::expected<std::optional<int>, QString> badgeCountOf(const PushMessage& message)
{
    // The required keys of each type.
    static const QHash<QString, QStringList> types{
        {u"single_text_message"_s,
            {u"mid"_s, u"cid"_s, u"sound_notification"_s, u"user_qvid"_s, u"text"_s, u"time"_s,
                u"contact_qvid"_s}},
        {u"av_call"_s, {u"user_qvid"_s, u"text"_s, u"event"_s, u"meetingId"_s}},
        {u"message_read"_s, {u"mid"_s, u"user_qvid"_s}},
    };
    const QString type = message.value(u"type"_s);
    const auto required = types.constFind(type);
    if (required == types.constEnd())
        return std::unexpected(u"an unknown type"_s);
    for (const QString& key : *required) {
        if (!message.contains(key))
            return std::unexpected(u"no "_s + key);
    }

    bool isNumber = true;
    if (message.contains(u"time"_s))
        message[u"time"_s].toLongLong(&isNumber);
    if (!isNumber)
        return std::unexpected(u"a time that is no number"_s);
    if (type == u"av_call") {
        static const QStringList events{u"start"_s, u"end"_s};
        if (!events.contains(message[u"event"_s]))
            return std::unexpected(u"an unknown event"_s);
        return std::nullopt;
    }
    const int count = message.value(u"badge_count"_s).toInt(&isNumber);
    return isNumber ? std::optional(std::max(count, 0)) : std::nullopt;
}

Subscription PushNotificationHandler::operator()() const
{
    return push->messages.subscribe([badge = badge](const PushMessage& message) {
        const auto count = badgeCountOf(message);
        if (!count)
            logWarning(u"A push message has "_s + count.error());
        else if (*count)
            badge->setBadge(**count);
    });
}
