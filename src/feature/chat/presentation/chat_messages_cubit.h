#pragma once

#include "core/state/state_holder.h"
#include "core/ui/avatars/interlocutor_profiles.h"
#include "core/ui/lists/keyed_list_model.h"
#include "feature/chat/domain/message_feed.h"
#include "feature/chat/presentation/chat_message_items.h"
#include "feature/conversations/domain/message_ack_tracker.h"
#include "feature/conversations/domain/read_marks.h"

// The state of an open chat, without its messages.
struct ChatMessagesState {
    Q_GADGET
    QML_VALUE_TYPE(chatMessagesState)
    Q_PROPERTY(bool isConference MEMBER isConference)
    Q_PROPERTY(bool isLookedAt MEMBER isLookedAt)
    Q_PROPERTY(bool isLoaded MEMBER isLoaded)
    Q_PROPERTY(bool hasMessages MEMBER hasMessages)
    Q_PROPERTY(bool isOutOfReach MEMBER isOutOfReach)
    Q_PROPERTY(bool isLoadingOlder MEMBER isLoadingOlder)
    Q_PROPERTY(bool isLoadingNewer MEMBER isLoadingNewer)
    Q_PROPERTY(bool hasNewer MEMBER hasNewer)
    Q_PROPERTY(bool isAtNewest MEMBER isAtNewest)

public:
    bool isConference = false;
    bool isLookedAt = false; // the user sees the chat, so its visible messages count as read
    bool isLoaded = false;
    bool hasMessages = false;
    bool isOutOfReach = false; // no message is stored and the history isn't available
    bool isLoadingOlder = false;
    bool isLoadingNewer = false;
    bool hasNewer = false; // the newest messages aren't loaded
    bool isAtNewest = true; // see MessageFeed::isAtNewest()

    bool operator==(const ChatMessagesState&) const = default;
};

using ChatMessagesModel = KeyedListModel<ChatMessageItem, &ChatMessageItem::key>;

// An open chat: the messages around the scroll position, including those being sent.
class ChatMessagesCubit : public StateHolder<ChatMessagesState> {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(ChatMessagesState state READ state NOTIFY stateChanged)
    Q_PROPERTY(QAbstractItemModel* messages READ messages CONSTANT)

public:
    explicit ChatMessagesCubit(QObject* parent = nullptr);

    QAbstractItemModel* messages() { return &m_messages; }

    // Opens the chat at this message, or at the newest one.
    Q_INVOKABLE void openConversation(const Interlocutor& interlocutor,
        const QString& messageId = {}, const QString& conversationId = {});

    // Shows the newest messages as soon as they are loaded.
    Q_INVOKABLE void goToNewest();

    // Must be called when the day or the time zone has changed.
    Q_INVOKABLE void showTimes() { show(); }

    // Sets the lowest visible row. `isEnd`: the list is scrolled to its end.
    Q_INVOKABLE void setLowestVisibleRow(int newestRow, bool isEnd);

    // Loads more messages before the user scrolls to the end of the loaded ones.
    Q_INVOKABLE void setVisibleRows(int newestRow, int oldestRow);

    // Marks all messages down to this row as read.
    Q_INVOKABLE void reportSeen(int row);

    // Returns -1 if no message has this key.
    Q_INVOKABLE int rowOf(const QString& key) const;

Q_SIGNALS:
    void aboutToShow(); // the list of messages is about to change
    void shown();
    void messageFound(int row); // the message that the chat was opened at
    void textWritten(); // by the user, in this program
    void textArrived(const QString& senderName, const QString& text); // while the chat is in front

private:
    void show(const ChatWindow& window);
    void updatePending();
    void followNames();
    void followName(const QString& sender);
    void announce(const IncomingChatMessage& message);
    void show();
    void showTarget();
    void updateIsAtNewest();
    QString messageIdNear(int row) const;

    std::shared_ptr<PendingTexts> m_pendingTexts;
    std::shared_ptr<ReadMarks> m_readMarks;
    std::shared_ptr<InterlocutorProfiles> m_profiles;
    std::shared_ptr<MessageFeed> m_feed;
    QString m_ownNumber;

    Interlocutor m_interlocutor;
    ChatWindow m_window;
    std::vector<PendingText> m_pending;
    QHash<QString, QString> m_senderNames;
    QHash<QString, QString> m_formerKeys;
    ChatMessagesModel m_messages;
    QString m_target; // message to open the chat at, until it is shown
    QString m_lastSeen;
    std::map<QString, Subscription> m_names;
    bool m_isCollectingNames = false;
    std::vector<Subscription> m_streams;
};
