#include "feature/conversations/infrastructure/chats/stored_pending_texts.h"

#include "feature/conversations/infrastructure/chats/pending_text_rows.h"
#include "feature/conversations/infrastructure/chats/try_to_write.h"
#include "feature/conversations/infrastructure/message_rows.h"

#include <algorithm>

using namespace std::chrono_literals;

StoredPendingTexts::StoredPendingTexts(std::shared_ptr<QVClient> client,
    std::shared_ptr<MessageAckTracker> tracker, std::shared_ptr<LocalDatabase> database,
    std::shared_ptr<ChatHistory> history, std::shared_ptr<Clock> clock)
    : m_client(std::move(client))
    , m_tracker(std::move(tracker))
    , m_database(std::move(database))
    , m_history(std::move(history))
    , m_clock(std::move(clock))
{
}

Subscription StoredPendingTexts::start()
{
    const auto self = std::static_pointer_cast<StoredPendingTexts>(shared_from_this());
    m_streams.push_back(
        m_tracker->acknowledgements.subscribe([this](const SentMessageAck& ack) { finish(ack); }));
    m_streams.push_back(m_tracker->rejections.subscribe(
        [this](const MessageRejected& rejection) { finish(rejection); }));
    m_streams.push_back(m_history->newestStored.subscribe(
        [this](const Interlocutor&) { std::ignore = findArrivedTexts(); }));
    // A text sent over an earlier connection may come back as if sent from another device. The
    // search for it is delayed so that the returned text is stored first.
    m_streams.push_back(m_tracker->forwardedTexts.subscribe([this](const SentChatMessage&) {
        m_nextSearch = m_clock->after(0ms, [this] { std::ignore = findArrivedTexts(); });
    }));
    m_streams.push_back(m_client->pingPongState.subscribe(
        [this](QVPingPongState state) { handlePingPong(state); }));
    std::ignore = load();
    return Subscription(std::shared_ptr<void>(this, [self](void*) {
        self->handleConnection(0);
        self->m_nextSearch = {};
        self->m_streams.clear();
    }));
}

// Loads the texts that were still unsent when the program last ended.
Task<> StoredPendingTexts::load()
{
    const auto stored = co_await m_database->read(readUnsentTexts);
    std::vector<Text> earlier;
    for (const UnsentTextEntityData& row : stored) {
        const PendingText text{row.id, row.interlocutor, row.message, row.createdAt, {}};
        m_lastId = std::max(m_lastId, row.id);
        if (isTooLongToSend(row.message)) // written with an earlier version
            returnToComposer(text);
        else
            earlier.push_back({text, row.newestKnownId});
    }
    m_texts.insert(m_texts.begin(), earlier.begin(), earlier.end());
    for (const Text& text : earlier)
        m_changes.publish(text.interlocutor);
    if (!m_streams.empty()) {
        m_streams.push_back(m_client->live.number.subscribe(
            [this](int connection) { handleConnection(connection); }));
    }
}

// `connection` is 0 if the connection was lost. After a new connection, waits 3 s for late
// acknowledgements before it sends pending texts. New texts wait too, so that the order is kept.
void StoredPendingTexts::handleConnection(int connection)
{
    m_nextCheck = {};
    m_nextPing = {};
    m_canSend = connection != 0 && m_texts.empty();
    for (Text& text : m_texts) {
        if (text.stage != Stage::finished)
            text.stage = text.newestKnownId ? Stage::checkingHistory : Stage::waiting;
    }
    if (connection == 0 || m_canSend)
        return;
    m_nextCheck = m_clock->after(3s, [this] {
        m_canSend = true;
        std::ignore = sendWaiting();
        std::ignore = checkEarlierTexts();
    });
    m_lastCheckFrom = m_clock->now().addSecs(30);
}

void StoredPendingTexts::sendTextMessage(const Interlocutor& interlocutor, const QString& text)
{
    const QDateTime now = m_clock->now();
    m_lastId = std::max(m_lastId + 1, now.toMSecsSinceEpoch());
    const PendingText written{m_lastId, interlocutor, text, now, {}};
    if (isTooLongToSend(text))
        return returnToComposer(written);
    m_texts.push_back({written, {}});
    // The database writes this change and that of sendWaiting() in one transaction.
    std::ignore = m_database->writeWhenPossible(
        [written](SqlConnection& transaction) { storeUnsentText(transaction, written); });
    std::ignore = sendWaiting();
    m_changes.publish(interlocutor);
}

std::vector<PendingText> StoredPendingTexts::pendingMessagesOf(
    const Interlocutor& interlocutor) const
{
    std::vector<PendingText> found;
    std::ranges::copy_if(m_texts, std::back_inserter(found),
        [&](const Text& text) { return text.interlocutor == interlocutor; });
    return found;
}

// While it is unknown whether a text has arrived, the later texts of its chat wait.
QList<qint64> StoredPendingTexts::textsToSend() const
{
    QList<qint64> ids;
    QList<Interlocutor> held;
    for (const Text& text : m_texts) {
        if (text.stage == Stage::checkingHistory)
            held.push_back(text.interlocutor);
        else if (text.stage == Stage::waiting && !held.contains(text.interlocutor))
            ids.append(text.id);
    }
    return ids;
}

Task<> StoredPendingTexts::sendWaiting()
{
    if (m_isSending)
        co_return;
    m_isSending = true;
    while (m_canSend) {
        const QList<qint64> ids = textsToSend();
        if (ids.isEmpty())
            break;
        const int connection = m_client->live.number.value();
        const QString newestKnownId = co_await storeNewestKnownId(ids);
        if (connection != m_client->live.number.value())
            continue;
        for (const qint64 id : ids)
            sendNow(id, newestKnownId);
    }
    m_isSending = false;
}

Task<QString> StoredPendingTexts::storeNewestKnownId(QList<qint64> ids)
{
    // If the history couldn't be checked, a text keeps its first `newestKnownId`: the text may
    // have arrived at the first attempt.
    ids.removeIf([this](qint64 id) {
        const Text* text = find(id);
        return text && text->newestKnownId;
    });
    QString newestKnownId = QStringLiteral("");
    const bool isStored = co_await tryToWrite(m_database, [&](SqlConnection& transaction) {
        newestKnownId = ::storeNewestKnownId(transaction, ids);
    });
    if (!isStored) {
        std::ignore = m_database->writeWhenPossible(
            [ids](SqlConnection& transaction) { ::storeNewestKnownId(transaction, ids); });
    }
    co_return newestKnownId;
}

void StoredPendingTexts::sendNow(qint64 id, const QString& newestKnownId)
{
    Text* text = find(id);
    if (!text)
        return;
    if (!text->newestKnownId)
        text->newestKnownId = newestKnownId;
    if (!isAnyBeingSent())
        pingLater();
    send(*text);
}

void StoredPendingTexts::send(Text& text) const
{
    text.stage = Stage::sent;
    m_tracker->sendText({text.interlocutor, text.text, text.sequenceNumber(), text.writtenAt});
}

bool StoredPendingTexts::isAnyBeingSent() const
{
    return std::ranges::any_of(m_texts, &Text::isBeingSent);
}

// Sends a ping after 3 s. The overdue texts are sent again just before it.
void StoredPendingTexts::pingLater()
{
    m_nextPing = m_clock->after(3s, [this] {
        if (!isAnyBeingSent())
            return;
        for (Text& text : m_texts) {
            if (text.stage == Stage::overdue)
                send(text);
        }
        m_client->ping();
    });
}

// The server replies in order: a text sent before the ping should be acknowledged before the pong.
void StoredPendingTexts::handlePingPong(QVPingPongState state)
{
    if (state == QVPingPongState::pingSent)
        changeStage(Stage::sent, Stage::pingSent);
    if (state != QVPingPongState::pongReceived)
        return;
    changeStage(Stage::pingSent, Stage::overdue);
    if (isAnyBeingSent())
        pingLater();
}

void StoredPendingTexts::changeStage(Stage former, Stage next)
{
    for (Text& text : m_texts) {
        if (text.stage == former)
            text.stage = next;
    }
}

// Repeats until the history of each chat was checked, or until it has been unavailable for half a
// minute. A page that is still arriving has more time.
Task<> StoredPendingTexts::checkEarlierTexts()
{
    const int connection = m_client->live.number.value();
    co_await findArrivedTexts(); // in the stored part of the history
    QList<Interlocutor> chats;
    for (const Text& text : m_texts) {
        if (text.stage == Stage::checkingHistory && !chats.contains(text.interlocutor))
            chats.push_back(text.interlocutor);
    }
    bool isComplete = true;
    for (const Interlocutor& chat : chats) {
        isComplete = co_await checkEarlierTexts(chat) && isComplete;
        if (!m_canSend || connection != m_client->live.number.value())
            co_return;
    }
    if (!isComplete && m_clock->now() < m_lastCheckFrom)
        m_nextCheck = m_clock->after(10s, [this] { std::ignore = checkEarlierTexts(); });
    else if (!isComplete)
        stopChecking();
}

// Returns false if the history isn't available.
Task<bool> StoredPendingTexts::checkEarlierTexts(Interlocutor interlocutor)
{
    const auto mustCheck = [interlocutor](const Text& text) {
        return text.interlocutor == interlocutor && text.stage == Stage::checkingHistory;
    };
    const auto first = std::ranges::find_if(m_texts, mustCheck);
    if (first == m_texts.end())
        co_return true;
    const int connection = m_client->live.number.value();
    const ApiResult<> fetched = co_await m_history->fetchSince(
        interlocutor, *first->newestKnownId, earliestArrival(first->writtenAt));
    if (!fetched || !co_await findArrivedTexts() || connection != m_client->live.number.value())
        co_return false;
    for (Text& text : m_texts) {
        if (mustCheck(text)) {
            text.stage = Stage::waiting; // it hasn't arrived
            text.newestKnownId.reset();
        }
    }
    std::ignore = sendWaiting();
    co_return true;
}

// Returns false if the disk is full.
Task<bool> StoredPendingTexts::findArrivedTexts()
{
    std::vector<UnsentTextEntityData> candidates;
    for (const Text& text : m_texts) {
        if (text.stage == Stage::checkingHistory) {
            candidates.push_back(
                {text.writtenAt, text.id, text.text, text.interlocutor, text.newestKnownId});
        }
    }
    if (candidates.empty())
        co_return true;
    QList<qint64> arrived;
    const bool isStored = co_await tryToWrite(m_database,
        [&](SqlConnection& transaction) { arrived = finishArrivedTexts(transaction, candidates); });
    if (isStored)
        forget(arrived);
    std::ignore = sendWaiting(); // the texts that waited for the result
    co_return isStored;
}

// The history isn't available. Sending again is safe, because the server recognizes a text by its
// sequence number.
void StoredPendingTexts::stopChecking()
{
    changeStage(Stage::checkingHistory, Stage::waiting);
    std::ignore = sendWaiting();
}

void StoredPendingTexts::finish(const SentMessageAck& ack)
{
    Text* text = findSent(ack.sequenceNumber);
    if (!text || text->interlocutor.type != ack.type)
        return;
    text->messageId = ack.messageId;
    text->stage = Stage::finished;
    const SentChatMessage message{{
        .interlocutor = text->interlocutor,
        .text = text->text,
        .sequenceNumber = ack.sequenceNumber,
        .conversationId = ack.conversationId,
        .messageId = ack.messageId,
        .timestamp = ack.time,
        .attachments = ack.attachments,
    }};
    std::ignore = replaceWithOutcome(text->id,
        [message](SqlConnection& transaction) { storeSentMessage(transaction, message); });
    m_changes.publish(message.interlocutor);
}

void StoredPendingTexts::finish(const MessageRejected& rejection)
{
    if (Text* text = findSent(rejection.sequenceNumber)) {
        text->stage = Stage::finished;
        returnToComposer(*text, rejection.isByStrangerRule);
    }
}

void StoredPendingTexts::returnToComposer(const PendingText& text, bool isByStrangerRule)
{
    m_lastRefusedId = std::max(m_lastRefusedId + 1, m_clock->now().toMSecsSinceEpoch());
    const RefusedText refused{.interlocutor = text.interlocutor,
        .text = text.text,
        .writtenAt = text.writtenAt,
        .isByStrangerRule = isByStrangerRule,
        .id = m_lastRefusedId};
    std::ignore = replaceWithOutcome(
        text.id, [refused](SqlConnection& transaction) { storeRefusedText(transaction, refused); });
}

// While the disk is full, the text stays pending.
Task<> StoredPendingTexts::replaceWithOutcome(
    qint64 id, std::function<void(SqlConnection&)> storeOutcome)
{
    const bool isStored = co_await m_database->writeWhenPossible([=](SqlConnection& transaction) {
        storeOutcome(transaction);
        removeUnsentText(transaction, id);
    });
    if (isStored)
        forget({id});
}

void StoredPendingTexts::forget(const QList<qint64>& ids)
{
    for (const qint64 id : ids) {
        const Text* text = find(id);
        if (!text)
            continue;
        const Interlocutor interlocutor = text->interlocutor;
        m_texts.erase(m_texts.begin() + (text - m_texts.data()));
        m_changes.publish(interlocutor);
    }
}

StoredPendingTexts::Text* StoredPendingTexts::find(qint64 id)
{
    const auto found = std::ranges::find(m_texts, id, &Text::id);
    return found == m_texts.end() ? nullptr : &*found;
}

StoredPendingTexts::Text* StoredPendingTexts::findSent(qint64 sequenceNumber)
{
    const auto found = std::ranges::find_if(m_texts, [&](const Text& text) {
        return text.sequenceNumber() == sequenceNumber && text.stage != Stage::finished;
    });
    return found == m_texts.end() ? nullptr : &*found;
}
