#pragma once

#include "core/state/state_holder.h"
#include "core/ui/avatars/interlocutor_profiles.h"
#include "core/ui/lists/keyed_list_model.h"
#include "feature/chat/domain/message_feed.h"
#include "feature/chat/presentation/chat_message_items.h"
#include "feature/conversations/domain/message_ack_tracker.h"
#include "feature/conversations/domain/read_marks.h"

// What a chat shows beside its messages.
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
    bool isLookedAt = false; // by the user, so that what is in sight is being read
    bool isLoaded = false;
    bool hasMessages = false;
    bool isOutOfReach = false; // nothing is stored, and the history can't be had
    bool isLoadingOlder = false;
    bool isLoadingNewer = false;
    bool hasNewer = false; // the newest messages are not among those shown
    bool isAtNewest = true; // the user, or on the way there while there are newer ones

    bool operator==(const ChatMessagesState&) const = default;
};

using ChatMessagesModel = KeyedListModel<ChatMessageItem, &ChatMessageItem::key>;

// An open chat: its messages around the place where the user looks, with those on their way.
class ChatMessagesCubit : public StateHolder<ChatMessagesState> {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(ChatMessagesState state READ state NOTIFY stateChanged)
    Q_PROPERTY(QAbstractItemModel* messages READ messages CONSTANT)

public:
    explicit ChatMessagesCubit(QObject* parent = nullptr);

    QAbstractItemModel* messages() { return &m_messages; }

    // At its newest messages, or at this one.
    Q_INVOKABLE void openConversation(const Interlocutor& interlocutor,
        const QString& messageId = {}, const QString& conversationId = {});

    // The newest messages come as soon as they are loaded.
    Q_INVOKABLE void goToNewest();

    // What is told of times has changed with the day or the time zone.
    Q_INVOKABLE void showTimes() { show(); }

    // Tells where the user has scrolled to: the lowest row in sight, and whether that is the end of
    // what is shown.
    Q_INVOKABLE void noteInSight(int newestRow, bool isEnd);

    // Sees to it that there are always more rows beyond those in sight.
    Q_INVOKABLE void setVisibleRows(int newestRow, int oldestRow);

    // The user has seen all messages down to this row.
    Q_INVOKABLE void reportSeen(int row);

    // -1 when it isn't among them.
    Q_INVOKABLE int rowOf(const QString& key) const;

Q_SIGNALS:
    void aboutToShow(); // other messages, or some that have changed
    void shown();
    void messageFound(int row); // the one that the chat was opened at
    void textWritten(); // by the user, here
    void textArrived(const QString& senderName, const QString& text); // while the user looks

private:
    void show(const ChatWindow& window);
    void takePending();
    void followNames();
    void followName(const QString& sender);
    void tellOf(const IncomingChatMessage& message);
    void show();
    void showTarget();
    void noteWhetherAtNewest();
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
    QString m_target; // what the chat is opened at, until it shows
    QString m_lastSeen;
    std::map<QString, Subscription> m_names;
    bool m_isCollectingNames = false;
    std::vector<Subscription> m_streams;
};
