/*
 * Reads contact invitations and answered notifications from the JSON of a server event.
 * `readNotifications` filters the events by type and passes the items one by one to `readItem`,
 * which appends to the shared result. An item that fits neither kind leaves the result as it was.
 */
#include "feature/contacts/infrastructure/server_notifications.h"

#include "core/api/json_fields.h"
#include "core/log/log.h"

using namespace Qt::StringLiterals;

static Interlocutor readParty(const JsonFields& party)
{
    const QString type = party.text(u"type"_s);
    if (type != u"user" && type != u"conference")
        throw UnreadableReplyFailure(u"An unknown kind of sender: "_s + type);
    return {party.text(u"id"_s),
        type == u"user" ? InterlocutorType::user : InterlocutorType::conference};
}

static void readItem(const QJsonObject& object, ServerNotifications& read)
{
    const JsonFields item(object);
    const auto subtype = item.optionalText(u"subtype"_s);
    const auto state = item.optionalText(u"state"_s);
    if (subtype == u"invitations/contacts"_s
        && item.optionalText(u"template"_s) == u"invitations/contacts"_s) {
        // The id and the sender are read before anything is appended, so an item that fails here
        // leaves no half-read invitation.
        read.invitations.append(
            {item.text(u"id"_s), readParty(JsonFields(item.object(u"sender"_s)))});
    } else if (!subtype && (state == u"NS_READ"_s || state == u"NS_DELETED"_s)) {
        read.answered.append(item.text(u"id"_s));
    }
}

ServerNotifications readNotifications(const QVServerEventGenericMessage& event)
{
    ServerNotifications read{.areNew = event.genericType == u"new"};
    // The result of a payment has the same event type, but no items.
    if (event.eventType != ServerEventType::eventTypeNotification
        || event.genericType == u"subscriptionPurchase")
        return read;
    // Used on two levels: a failure within an item loses just that item, while a payload that
    // can't be decoded loses all of them, and the result still has `areNew` set. Other exceptions
    // pass through.
    const auto attempt = [](const auto& action) {
        try {
            action();
        } catch (const UnreadableReplyFailure& failure) {
            logWarning(u"A notification can't be read: "_s + QString::fromUtf8(failure.what()));
        }
    };
    attempt([&] {
        const JsonFields payload(decodeJsonObject(event.data.toLatin1()));
        for (const auto& item : payload.array(u"items"_s))
            attempt([&] { readItem(item.toObject(), read); });
    });
    return read;
}
