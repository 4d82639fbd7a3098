#include "company/links.h"
#include "folding.h"
#include "services.h"

#include <QJsonArray>

#include <algorithm>

using namespace Qt::StringLiterals;

namespace {

// The account and the chat of a request.
struct HistoryTarget {
    Account* account = nullptr; // null if the request is about another user's conversations
    quint64 chat = 0;
};

using Messages = QList<const Message*>;

} // namespace

// This service writes ids as 16 upper-case hexadecimal digits.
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
    if (message.conference)
        return {{u"interlocutorType"_s, 2}, {u"interlocutorID"_s, idText(message.conference)}};
    const auto other = message.sender == account.number ? message.receiver : message.sender;
    return {{u"interlocutorType"_s, 1}, {u"interlocutorID"_s, QString::number(other)}};
}

// Returns a function that tells whether the user is a participant of a message's chat.
static auto participantCheck(const Company& company, const Account& account)
{
    QSet<quint64> conferences;
    for (const auto& conference : company.conferences) {
        if (conference.members.contains(account.number))
            conferences.insert(conference.id);
    }
    return [conferences, number = account.number](const Message& message) {
        return message.conference ? conferences.contains(message.conference)
                                  : message.sender == number || message.receiver == number;
    };
}

static HistoryTarget targetOf(const Backend& backend, const Request& request)
{
    HistoryTarget target{.account = backend.callerOf(request)};
    if (!target.account || QString::number(target.account->number) != request.parts.value(0))
        return {};
    const auto id = request.query.queryItemValue(u"interlocutorID"_s);
    target.chat = request.query.queryItemValue(u"interlocutorType"_s) == u"2"
        ? chatOfConference(idOf(id))
        : chatOfPeople(target.account->number, id.toUInt());
    return target;
}

// Returns up to `maxCount` messages of the chat that the user can read, oldest first: the messages
// directly after `reference` or, if `isNewer` is false, directly before it. If `reference` is 0 and
// `isNewer` is false, returns the newest messages.
static Messages pageOf(const Company& company, const HistoryTarget& target, quint64 reference,
    bool isNewer, qsizetype maxCount)
{
    const auto isParticipant = participantCheck(company, *target.account);
    const auto removed = target.account->removedHistories.value(target.chat);
    Messages page;
    const auto take = [&](const Message& message) {
        if (chatOf(message) == target.chat && isParticipant(message) && message.id > removed)
            page.append(&message);
        return page.size() == maxCount;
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

static QJsonObject conversationRecord(
    const Message& first, const Message& last, const Account& account)
{
    auto record = interlocutorOf(first, account);
    record[u"conversationID"_s] = idText(first.conversation);
    record[u"beginTime"_s] = qint64(first.time);
    record[u"endTime"_s] = qint64(last.time);
    record[u"startedByUser"_s] = first.sender == account.number;
    record[u"contentPreview"_s] = first.text;
    return record;
}

static QJsonObject messageRecord(const Message& message)
{
    QJsonObject record{
        {u"qvMessageID"_s, idText(message.id)},
        {u"messageType"_s, message.conference ? 2 : 1},
        {u"sentTime"_s, qint64(message.time)},
        {u"senderType"_s, 1},
        {u"senderID"_s, QString::number(message.sender)},
    };
    if (!message.isCall)
        record[u"content"_s] = message.text;
    return record;
}

// Groups the messages by conversation and returns a record for each.
static QJsonArray conversationsOf(const Messages& messages, const Account& account)
{
    QList<quint64> order;
    QHash<quint64, Messages> byConversation;
    for (const auto* message : messages) {
        auto& conversation = byConversation[message->conversation];
        if (conversation.isEmpty())
            order.append(message->conversation);
        conversation.append(message);
    }
    QJsonArray conversations;
    for (const auto id : order) {
        const Messages& found = byConversation[id];
        QJsonArray records;
        for (const auto* message : found)
            records.append(messageRecord(*message));
        auto conversation = conversationRecord(*found.first(), *found.last(), account);
        conversation[u"messages"_s] = records;
        conversations.append(conversation);
    }
    return conversations;
}

static QJsonArray attachmentsOf(const Messages& messages, const Account& account)
{
    QJsonArray attachments;
    for (const auto* message : messages) {
        for (const auto& link : linksIn(message->text)) {
            auto attachment = interlocutorOf(*message, account);
            attachment[u"attachmentID"_s] = idText(message->id) + link;
            attachment[u"qvMessageID"_s] = idText(message->id);
            attachment[u"conversationID"_s] = idText(message->conversation);
            attachment[u"attachmentType"_s] = typeOfLink(link);
            attachment[u"content"_s] = link;
            attachments.append(attachment);
        }
    }
    return attachments;
}

// Returns the time range of a request, in seconds since 1970. Some requests have a "T" between date
// and time, other requests a space.
static std::pair<qint64, qint64> timespanOf(const Request& request)
{
    const auto secondsOf = [&](const QString& name, qint64 fallback) {
        QString text = request.query.queryItemValue(name, QUrl::FullyDecoded);
        const auto time = QDateTime::fromString(text.replace(u' ', u'T'), Qt::ISODateWithMs);
        return time.isValid() ? time.toSecsSinceEpoch() : fallback;
    };
    return {
        secondsOf(u"beginTime"_s, 0), secondsOf(u"endTime"_s, std::numeric_limits<qint64>::max())};
}

// Calls `take` with each message that the user can read, oldest first. Omits calls.
static void readAll(const Company& company, const Account& account, const auto& take)
{
    const auto isParticipant = participantCheck(company, account);
    for (const auto& message : company.messages) {
        if (!message.isCall && isParticipant(message)
            && message.id > account.removedHistories.value(chatOf(message)))
            take(message);
    }
}

static QJsonObject searchReply(
    const Company& company, const Account& account, const Request& request)
{
    const auto [begin, end] = timespanOf(request);
    const QString pattern = folded(request.query.queryItemValue(u"pattern"_s, QUrl::FullyDecoded));
    Messages found;
    readAll(company, account, [&, begin = begin, end = end](const Message& message) {
        if (message.time >= begin && message.time <= end && folded(message.text).contains(pattern))
            found.append(&message);
    });
    return {{u"status"_s, 0}, {u"total"_s, QJsonObject{{u"messages"_s, found.size()}}},
        {u"conversations"_s, conversationsOf(found, account)}, {u"attachments"_s, QJsonArray()}};
}

static QJsonObject conversationsInfoReply(
    const Company& company, const Account& account, const Request& request)
{
    struct Conversation {
        const Message* first = nullptr;
        const Message* last = nullptr;
        bool isInRange = false;
    };
    const auto [begin, end] = timespanOf(request);
    QHash<quint64, Conversation> conversations;
    readAll(company, account, [&, begin = begin, end = end](const Message& message) {
        auto& conversation = conversations[message.conversation];
        if (!conversation.first)
            conversation.first = &message;
        conversation.last = &message;
        conversation.isInRange |= message.time >= begin && message.time <= end;
    });
    QList<Conversation> found = conversations.values();
    found.removeIf([](const Conversation& conversation) { return !conversation.isInRange; });
    std::ranges::sort(found, std::ranges::greater(),
        [](const Conversation& conversation) { return conversation.last->id; });
    QJsonArray records;
    for (const auto& conversation :
        found.first(std::min(found.size(), request.query.queryItemValue(u"limit"_s).toLongLong())))
        records.append(conversationRecord(*conversation.first, *conversation.last, account));
    const QJsonObject page{{u"conversations"_s, records}, {u"attachments"_s, QJsonArray()}};
    return {{u"conversationsInfo"_s, QJsonArray{page}}};
}

static QJsonObject lastConversationsReply(const Company& company, const Account& account)
{
    const auto isParticipant = participantCheck(company, account);
    QSet<quint64> seen;
    QJsonArray conversations;
    for (auto message = company.messages.rbegin(); message != company.messages.rend(); ++message) {
        const quint64 chat = chatOf(*message);
        if (message->isCall || !isParticipant(*message) || seen.contains(chat))
            continue;
        seen.insert(chat);
        if (account.removedEntries.value(chat) >= message->id)
            continue;
        auto entry = interlocutorOf(*message, account);
        entry[u"conversationID"_s] = idText(message->conversation);
        entry[u"lastMessageTime"_s] = qint64(message->time);
        conversations.append(entry);
    }
    return {{u"conversations"_s, conversations}};
}

static Reply notOwnConversations()
{
    return errorReply(401, notAuthorized, u"These aren't the caller's conversations"_s);
}

void addConversations(Backend& backend)
{
    Company& company = backend.company;
    const auto removal = [&](auto removed) {
        return [&backend, &company, removed](const Request& request) {
            const auto target = targetOf(backend, request);
            if (!target.account)
                return notOwnConversations();
            if (!company.messages.isEmpty())
                (target.account->*removed)[target.chat] = company.messages.last().id;
            company.changed();
            return jsonReply({{u"status"_s, 0}});
        };
    };

    backend.rest.route(
        "GET", u"/lastConversations/lastConversations/user,(\\d+)"_s, [&](const Request& request) {
            const auto target = targetOf(backend, request);
            return target.account ? jsonReply(lastConversationsReply(company, *target.account))
                                  : notOwnConversations();
        });
    backend.rest.route(
        "GET", u"/conversations/lastMessages/user,(\\d+)"_s, [&](const Request& request) {
            const auto target = targetOf(backend, request);
            if (!target.account)
                return notOwnConversations();
            const auto page = pageOf(company, target,
                idOf(request.query.queryItemValue(u"referenceQvMessageID"_s)),
                request.query.queryItemValue(u"reverseOrder"_s) == u"true",
                request.query.queryItemValue(u"maxCount"_s).toInt());
            return jsonReply({{u"conversations"_s, conversationsOf(page, *target.account)},
                {u"attachments"_s, attachmentsOf(page, *target.account)}});
        });
    const auto search = [&](const QString& operation, auto reply) {
        backend.rest.route("GET", u"/conversations/%1/user,(\\d+)"_s.arg(operation),
            [&backend, &company, reply](const Request& request) {
                const auto target = targetOf(backend, request);
                return target.account ? jsonReply(reply(company, *target.account, request))
                                      : notOwnConversations();
            });
    };
    search(u"search"_s, searchReply);
    search(u"conversationsInfo"_s, conversationsInfoReply);
    search(u"initIndex"_s, [](auto&&...) { return QJsonObject(); });
    backend.rest.route("DELETE", u"/lastConversations/lastConversation/user,(\\d+)"_s,
        removal(&Account::removedEntries));
    backend.rest.route("DELETE", u"/conversations/interlocutors/user,(\\d+)"_s,
        removal(&Account::removedHistories));
}
