#include "services.h"

#include <QJsonArray>

#include <algorithm>

using namespace Qt::StringLiterals;

namespace {

// Who a request is about, and the conversation that it names.
struct Asked {
    Account* account = nullptr;
    quint64 conversation = 0;
    QJsonObject interlocutor; // as records name the other side
};

} // namespace

// This service writes ids its own way, unlike the packets.
static QString idText(quint64 id)
{
    return u"%1"_s.arg(id, 16, 16, QLatin1Char('0')).toUpper();
}

static quint64 idOf(const QString& text)
{
    return text.toULongLong(nullptr, 16);
}

static QJsonObject interlocutorOf(const Message& message, const Account& account)
{
    if (message.group)
        return {{u"interlocutorType"_s, 2}, {u"interlocutorID"_s, idText(message.group)}};
    const auto other = message.sender == account.number ? message.receiver : message.sender;
    return {{u"interlocutorType"_s, 1}, {u"interlocutorID"_s, QString::number(other)}};
}

static QString withoutMarkup(QString text)
{
    static const QRegularExpression tag(u"<[^>]*>"_s);
    return text.remove(tag);
}

static Asked askedBy(const Backend& backend, const Request& request)
{
    Asked asked{
        .account = backend.messaging.accountOfToken(request.headers.value("authorization"))};
    if (!asked.account || QString::number(asked.account->number) != request.parts.value(0))
        return {};
    const auto id = request.query.queryItemValue(u"interlocutorID"_s);
    asked.conversation = request.query.queryItemValue(u"interlocutorType"_s) == u"2"
        ? conversationOfGroup(idOf(id))
        : conversationOfPeople(asked.account->number, id.toUInt());
    return asked;
}

// What the user can still read of the conversation, between the reference and `most` messages on.
static QList<const Message*> pageOf(
    const Company& company, const Asked& asked, quint64 reference, bool isNewer, qsizetype most)
{
    const auto removed = asked.account->removedHistories.value(asked.conversation);
    QList<const Message*> page;
    const auto take = [&](const Message& message) {
        if (message.conversation == asked.conversation && message.id > removed)
            page.append(&message);
        return page.size() == most;
    };
    const auto& messages = company.messages;
    if (isNewer) {
        const auto first = std::ranges::upper_bound(messages, reference, {}, &Message::id);
        std::ignore = std::find_if(first, messages.end(), take);
    } else {
        const auto end = reference ? std::ranges::lower_bound(messages, reference, {}, &Message::id)
                                   : messages.end();
        std::ignore = std::find_if(std::reverse_iterator(end), messages.rend(), take);
        std::ranges::reverse(page);
    }
    return page;
}

static QJsonObject historyReply(const QList<const Message*>& page, const Account& account)
{
    if (page.isEmpty())
        return {{u"conversations"_s, QJsonArray()}, {u"attachments"_s, QJsonArray()}};
    QJsonArray messages;
    for (const auto* message : page) {
        messages.append(QJsonObject{
            {u"qvMessageID"_s, idText(message->id)},
            {u"messageType"_s, message->group ? 2 : 1},
            {u"sentTime"_s, qint64(message->time)},
            {u"senderType"_s, 1},
            {u"senderID"_s, QString::number(message->sender)},
            {u"content"_s, withoutMarkup(message->text)},
        });
    }
    const auto& first = *page.first();
    auto conversation = interlocutorOf(first, account);
    conversation[u"conversationID"_s] = idText(first.conversation);
    conversation[u"beginTime"_s] = qint64(first.time);
    conversation[u"endTime"_s] = qint64(page.last()->time);
    conversation[u"startedByUser"_s] = first.sender == account.number;
    conversation[u"contentPreview"_s] = withoutMarkup(first.text);
    conversation[u"messages"_s] = messages;
    return {{u"conversations"_s, QJsonArray{conversation}}, {u"attachments"_s, QJsonArray()}};
}

static QJsonObject lastConversationsReply(const Company& company, const Account& account)
{
    QSet<quint64> groups;
    for (const auto& group : company.groups) {
        if (group.members.contains(account.number))
            groups.insert(group.id);
    }
    QSet<quint64> seen;
    QJsonArray conversations;
    for (auto message = company.messages.rbegin(); message != company.messages.rend(); ++message) {
        const bool takesPart = message->group
            ? groups.contains(message->group)
            : message->sender == account.number || message->receiver == account.number;
        if (!takesPart || seen.contains(message->conversation))
            continue;
        seen.insert(message->conversation);
        if (account.removedEntries.value(message->conversation) >= message->id)
            continue;
        auto entry = interlocutorOf(*message, account);
        entry[u"conversationID"_s] = idText(message->conversation);
        entry[u"lastMessageTime"_s] = qint64(message->time);
        conversations.append(entry);
    }
    return {{u"conversations"_s, conversations}};
}

static Reply notTheirs()
{
    return errorReply(401, notAuthorized, u"These aren't the caller's conversations"_s);
}

void addConversations(Backend& backend)
{
    Company& company = backend.company;
    const auto removal = [&](auto removed) {
        return [&backend, &company, removed](const Request& request) {
            const auto asked = askedBy(backend, request);
            if (!asked.account)
                return notTheirs();
            if (!company.messages.isEmpty())
                (asked.account->*removed)[asked.conversation] = company.messages.last().id;
            company.changed();
            return jsonReply({{u"status"_s, 0}});
        };
    };

    backend.rest.route(
        "GET", u"/lastConversations/lastConversations/user,(\\d+)"_s, [&](const Request& request) {
            const auto asked = askedBy(backend, request);
            return asked.account ? jsonReply(lastConversationsReply(company, *asked.account))
                                 : notTheirs();
        });
    backend.rest.route(
        "GET", u"/conversations/lastMessages/user,(\\d+)"_s, [&](const Request& request) {
            const auto asked = askedBy(backend, request);
            if (!asked.account)
                return notTheirs();
            const auto page = pageOf(company, asked,
                idOf(request.query.queryItemValue(u"referenceQvMessageID"_s)),
                request.query.queryItemValue(u"reverseOrder"_s) == u"true",
                request.query.queryItemValue(u"maxCount"_s).toInt());
            return jsonReply(historyReply(page, *asked.account));
        });
    backend.rest.route("DELETE", u"/lastConversations/lastConversation/user,(\\d+)"_s,
        removal(&Account::removedEntries));
    backend.rest.route("DELETE", u"/conversations/interlocutors/user,(\\d+)"_s,
        removal(&Account::removedHistories));
}
