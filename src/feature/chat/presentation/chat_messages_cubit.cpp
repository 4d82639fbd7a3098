/*
 * Connects a chat's view with its MessageFeed. A window from the feed, a change of the pending
 * texts or a name that arrives later leads to show(), which rebuilds rows and state from the
 * members. In the other direction, the view reports its visible rows, which set the feed's
 * position and decide whether more messages are loaded. Row 0 is the newest message.
 * openConversation() must come first, because the other methods rely on the chat that it sets.
 */
#include "feature/chat/presentation/chat_messages_cubit.h"

#include "core/di/service_container.h"
#include "core/domain/open_interlocutor.h"

#include <algorithm>

using MoreMessages = ChatWindow::MoreMessages;

static std::shared_ptr<MessageFeed> newFeed()
{
    return std::make_shared<MessageFeed>(services().resolve<MessageRepository>(),
        services().resolve<ChatHistory>(), services().resolve<ConversationHistoryRepository>(),
        services().resolve<LiveConnection>(), services().resolve<Clock>());
}

ChatMessagesCubit::ChatMessagesCubit(QObject* parent)
    : StateHolder({}, parent)
    , m_pendingTexts(services().resolve<PendingTexts>())
    , m_readMarks(services().resolve<ReadMarks>())
    , m_profiles(services().resolve<InterlocutorProfiles>())
    , m_feed(newFeed())
    , m_ownNumber(QString::number(services().resolve<SignedInUser>()->number))
{
}

void ChatMessagesCubit::openConversation(
    const Interlocutor& interlocutor, const QString& messageId, const QString& conversationId)
{
    // The callbacks below compare with this member, so it is set before they are subscribed.
    m_interlocutor = interlocutor;
    change([&](ChatMessagesState& next) {
        next.isConference = interlocutor.type == InterlocutorType::conference;
    });
    m_streams.push_back(m_feed->window.subscribe([this](const std::optional<ChatWindow>& window) {
        if (window)
            show(*window);
    }));
    m_streams.push_back(m_feed->isLoadingOlder.subscribe([this](bool isLoading) {
        change([&](ChatMessagesState& next) { next.isLoadingOlder = isLoading; });
    }));
    m_streams.push_back(m_feed->isLoadingNewer.subscribe([this](bool isLoading) {
        change([&](ChatMessagesState& next) { next.isLoadingNewer = isLoading; });
    }));
    m_streams.push_back(m_pendingTexts->changes.subscribe([this](const Interlocutor& changed) {
        if (changed == m_interlocutor)
            updatePending();
    }));
    m_streams.push_back(services().resolve<OpenInterlocutorHolder>()->chat.subscribe(
        [this](const std::optional<Interlocutor>& lookedAt) {
            change([&](ChatMessagesState& next) { next.isLookedAt = lookedAt == m_interlocutor; });
        }));
    m_streams.push_back(services().resolve<MessageAckTracker>()->incomingTexts.subscribe(
        [this](const IncomingChatMessage& message) { announce(message); }));
    // Pending texts and target are ready before the feed opens, because the first window uses up
    // the target.
    m_pending = m_pendingTexts->pendingMessagesOf(interlocutor);
    m_target = messageId;
    m_feed->open(interlocutor,
        messageId.isEmpty() ? std::nullopt
                            : std::optional(HistoryReference{messageId, conversationId}));
    // The feed offers this as a plain method and not as a stream, so it is copied into the state
    // after each call that can change it.
    updateIsAtNewest();
}

void ChatMessagesCubit::goToNewest()
{
    m_feed->goToNewest();
    updateIsAtNewest();
}

void ChatMessagesCubit::updateIsAtNewest()
{
    change([&](ChatMessagesState& next) { next.isAtNewest = m_feed->isAtNewest(); });
}

void ChatMessagesCubit::show(const ChatWindow& window)
{
    // A copy, from which the user's own read marker can be removed without touching the feed's
    // window.
    m_window = window;
    m_pending = m_pendingTexts->pendingMessagesOf(m_interlocutor);
    auto& markers = m_window.readMarkers;
    const auto own = std::ranges::find(markers, m_ownNumber, &MessageReadMarker::reader);
    if (own != markers.end()) {
        // The greater id wins, so an older marker can't make reportSeen() report messages again.
        m_lastSeen = std::max(m_lastSeen, own->messageId);
        markers.erase(own);
    }
    // Names that are known already are collected before the rows are built, which saves a second
    // rebuild.
    followNames();
    show();
    // Searches the rows that show() has just built.
    showTarget();
    // If the newest history page contains only entries without a text, such as calls, loads more.
    if (window.messages.empty() && window.hasHistory && window.older == MoreMessages::inHistory)
        std::ignore = m_feed->fetchOlder();
}

void ChatMessagesCubit::updatePending()
{
    // Ids grow in the order of writing, so a greater last id means that a new text was written.
    const qint64 newestWritten = m_pending.empty() ? 0 : m_pending.back().id;
    // A text that was just stored stays pending until the updated window contains it.
    std::vector<PendingText> next = m_pendingTexts->pendingMessagesOf(m_interlocutor);
    for (const PendingText& text : m_pending) {
        const bool isGone = std::ranges::find(next, text.id, &PendingText::id) == next.end();
        // A text that vanished without a message id was never accepted, so its row goes away. One
        // with an id is kept until the next window replaces m_pending.
        if (isGone && !text.messageId.isEmpty())
            next.push_back(text);
    }
    // Kept texts were appended at the end. If 7 was stored while 8 is still waiting, the list is
    // 8, 7 until it is sorted.
    std::ranges::sort(next, {}, &PendingText::id);
    m_pending = std::move(next);
    for (const PendingText& text : m_pending) {
        // Remembered for good, because the stored message must keep this key in every later
        // window.
        if (!text.messageId.isEmpty())
            m_formerKeys.insert(text.messageId, pendingKey(text));
    }
    show();
    if (!m_pending.empty() && m_pending.back().id > newestWritten)
        Q_EMIT textWritten();
}

void ChatMessagesCubit::followNames()
{
    for (const StoredChatMessage& message : m_window.messages) {
        if (const auto* received = std::get_if<IncomingChatMessage>(&message))
            followName(received->sender);
    }
}

// Senders are shown with their first names.
void ChatMessagesCubit::followName(const QString& sender)
{
    // The subscription stays in the map, so a sender is followed once, however many messages there
    // are.
    if (m_names.contains(sender))
        return;
    m_isCollectingNames = true; // a known name is reported at once and needs no refresh
    Subscription& name = m_names[sender];
    name = m_profiles->followDisplayName({sender}, [this, sender](const QString& displayName) {
        // "Maria Keller" becomes "Maria". An empty name, or one that begins with a space, gives an
        // empty part, and the sender's id is used instead.
        const QString firstName = displayName.section(u' ', 0, 0);
        m_senderNames[sender] = firstName.isEmpty() ? sender : firstName;
        if (!m_isCollectingNames)
            show();
    });
    m_isCollectingNames = false;
}

void ChatMessagesCubit::announce(const IncomingChatMessage& message)
{
    if (message.interlocutor != m_interlocutor || !state().isLookedAt || message.text.isEmpty())
        return;
    // A name that is known already is available at once. Otherwise the text is announced with the
    // sender's id.
    followName(message.sender);
    Q_EMIT textArrived(m_senderNames.value(message.sender, message.sender), message.text);
}

void ChatMessagesCubit::show()
{
    // Pending texts belong after the newest message. In a window that ends earlier, they would
    // hide the gap.
    const bool showsNewest = m_window.newer == MoreMessages::none;
    // The two signals enclose the change of rows and state, so the view can prepare for it and
    // adjust afterwards.
    Q_EMIT aboutToShow();
    m_messages.setItems(chatMessageItems({
        .messages = m_window.messages,
        .pending = showsNewest ? m_pending : std::vector<PendingText>(),
        .readMarkers = m_window.readMarkers,
        .names = m_senderNames,
        .isGroup = m_interlocutor.isConference(),
        .formerKeys = m_formerKeys,
    }));
    change([&](ChatMessagesState& next) {
        next.hasNewer = !showsNewest;
        next.hasMessages = !m_messages.items().empty();
        // An empty window still counts as loading while the history has older entries, since
        // show(window) then fetches them.
        next.isLoaded
            = next.hasMessages || !m_window.hasHistory || m_window.older != MoreMessages::inHistory;
        next.isOutOfReach = !next.hasMessages && !m_window.hasHistory;
    });
    Q_EMIT shown();
}

int ChatMessagesCubit::rowOf(const QString& key) const
{
    const auto& items = m_messages.items();
    const auto found = std::ranges::find(items, key, &ChatMessageItem::key);
    return found == items.end() ? -1 : int(found - items.begin());
}

// The first window contains the target, unless it can't be found.
void ChatMessagesCubit::showTarget()
{
    // Taken out at the first window, so later windows don't make the view jump to it again.
    const QString target = std::exchange(m_target, {});
    const auto& items = m_messages.items();
    const auto found = std::ranges::find(items, target, &ChatMessageItem::messageId);
    // An empty target is excluded, because it would match a pending text that has no message id
    // yet.
    if (!target.isEmpty() && found != items.end())
        Q_EMIT messageFound(int(found - items.begin()));
}

void ChatMessagesCubit::setLowestVisibleRow(int newestRow, bool isEnd)
{
    // On the way to the newest message, the visible rows still belong to the former window.
    // Passing them on would give up that position.
    const bool isGoingToNewest = m_feed->isAtNewest() && state().hasNewer;
    if (m_feed->window.value() && !isGoingToNewest)
        m_feed->setLowestVisible(isEnd && !state().hasNewer ? QString() : messageIdNear(newestRow));
    updateIsAtNewest();
}

void ChatMessagesCubit::setVisibleRows(int newestRow, int oldestRow)
{
    static constexpr int farFromEnd = 60;
    static constexpr int nearEnd = 10;
    const int newerRows = newestRow;
    // With 100 rows and 89 as the oldest visible one, 10 older rows remain, which isn't below
    // nearEnd yet.
    const int olderRows = int(m_messages.items().size()) - 1 - oldestRow;
    const bool needsStored = (m_window.older == MoreMessages::stored && olderRows < farFromEnd)
        || (m_window.newer == MoreMessages::stored && newerRows < farFromEnd);
    // One call starts at most one kind of loading, and stored messages come before the history
    // service.
    if (needsStored)
        m_feed->moveWindow();
    else if (m_window.older == MoreMessages::inHistory && olderRows < nearEnd)
        std::ignore = m_feed->fetchOlder();
    else if (m_window.newer == MoreMessages::inHistory && newerRows < nearEnd)
        std::ignore = m_feed->fetchNewer();
}

QString ChatMessagesCubit::messageIdNear(int row) const
{
    const auto& items = m_messages.items();
    // Searches from the row towards older messages, skipping texts without an id. The row must not
    // exceed the number of rows. If nothing is found, the empty result means the newest message to
    // setLowestVisible().
    const auto stored = std::find_if(items.begin() + row, items.end(),
        [](const ChatMessageItem& item) { return !item.messageId.isEmpty(); });
    return stored == items.end() ? QString() : stored->messageId;
}

void ChatMessagesCubit::reportSeen(int row)
{
    const auto& items = m_messages.items();
    // Own messages are skipped, so the mark goes to the nearest received message at this row or
    // above it.
    const auto received = std::find_if(
        items.begin() + row, items.end(), [](const ChatMessageItem& item) { return !item.isOwn; });
    // Scrolling back to older messages doesn't move the mark back.
    if (received == items.end() || received->messageId <= m_lastSeen)
        return;
    // Set before the request, so further calls for the same row don't send it again.
    m_lastSeen = received->messageId;
    std::ignore = m_readMarks->markConversationRead(m_interlocutor, m_lastSeen);
}
