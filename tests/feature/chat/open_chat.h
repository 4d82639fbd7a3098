#pragma once

#include "fakes/chat_session.h"
#include "fakes/stored_messages.h"
#include "feature/chat/presentation/chat_messages_cubit.h"
#include "view_under_test.h"

inline const Interlocutor jan{QStringLiteral("67890"), InterlocutorType::user};

inline ChatMessage message(int number)
{
    return {.interlocutor = jan,
        .text = QString::number(number),
        .conversationId = QStringLiteral("c"),
        .messageId = QString::number(0x100000 + number, 16),
        .timestamp = QDateTime::fromSecsSinceEpoch(1'700'000'000 + number * 600),
        .attachments = {}};
}

// The numbers of the visible messages from top to bottom, and the position of each lower edge.
struct VisibleMessages {
    QList<int> numbers;
    QHash<int, qreal> lowerEdges;
};

// A chat page whose history the test fills, with helpers that scroll it and find its visible
// messages.
class OpenChat : public QObject {
protected:
    QString sentMark() const
    {
        const auto mark = lastSent<CliMessageReadPacket>();
        return mark ? mark->messageId : QString();
    }

    void fillHistory(int count)
    {
        for (int i = 0; i < count; ++i)
            addToHistory(i);
    }

    void receive(int number)
    {
        await(m_session->messages->storeArrivedMessages(
            {IncomingChatMessage{message(number), jan.id}}));
    }

    template <class Packet>
    std::optional<Packet> lastSent() const
    {
        std::optional<Packet> last;
        for (const ClientPacket& packet : m_session->client->sent) {
            if (const auto* found = std::get_if<Packet>(&packet))
                last = *found;
        }
        return last;
    }

    void addToHistory(int number)
    {
        if (number % 3 == 0)
            m_session->history->messages.append(SentChatMessage{message(number)});
        else
            m_session->history->messages.append(IncomingChatMessage{message(number), jan.id, true});
    }

    void open(const QVariantMap& target = {})
    {
        QVariantMap properties = target;
        properties.insert(QStringLiteral("interlocutor"), QVariant::fromValue(jan));
        properties.insert(QStringLiteral("width"), 900);
        properties.insert(QStringLiteral("height"), 700);
        m_session->open->lookAt(jan);
        m_page = std::make_unique<ViewUnderTest>(
            QUrl(QStringLiteral("qrc:/qt/qml/Orvo/Chat/ChatPage.qml")), properties);
        QVERIFY(m_page->isShown());
        m_list = m_page->root()->findChild<QQuickItem*>(QStringLiteral("chatMessages"));
        QVERIFY(m_list);
    }

    // Opens the chat at this message, or at the newest one if `target` is negative.
    void openAt(int target)
    {
        if (target < 0)
            return open();
        open({{QStringLiteral("messageId"), message(target).messageId},
            {QStringLiteral("conversationId"), QStringLiteral("c")}});
    }

    // Waits until all requested pages have arrived and no further one is requested.
    void awaitHistory() const
    {
        const FakeHistoryService& history = *m_session->history;
        int answers = -1;
        while (answers != history.requests) {
            QVERIFY(waitUntil([&] { return history.answers == history.requests; }));
            answers = history.answers;
            m_session->settle();
            m_page->rest();
        }
    }

    // Returns how far the list has moved.
    qreal scroll(qreal distance) const
    {
        const qreal before = m_list->property("contentY").toReal();
        QMetaObject::invokeMethod(m_list, "scrollBy", Q_ARG(qreal, distance));
        QCoreApplication::processEvents();
        return m_list->property("contentY").toReal() - before;
    }

    bool isAtEnd() const { return m_list->property("distanceToNewest").toReal() < 1; }

    ChatMessageItem newestItem() const
    {
        const auto* model = m_list->property("model").value<QAbstractItemModel*>();
        return model->index(0, 0).data(Qt::UserRole).value<ChatMessageItem>();
    }

    int newestVisible() const
    {
        const QList<int> numbers = visibleMessages().numbers;
        return numbers.isEmpty() ? -1 : numbers.last();
    }

    void scrollUpTo(int number) const
    {
        while (visibleMessages().numbers.first() > number) {
            if (scroll(-400) == 0)
                QTest::qWait(10);
        }
        m_session->settle();
    }

    VisibleMessages visibleMessages() const
    {
        QMetaObject::invokeMethod(m_list, "forceLayout");
        VisibleMessages visible;
        for (int row = m_list->property("count").toInt() - 1; row >= 0; --row) {
            QQuickItem* message = nullptr;
            QMetaObject::invokeMethod(
                m_list, "itemAtIndex", Q_RETURN_ARG(QQuickItem*, message), Q_ARG(int, row));
            const qreal top
                = message ? message->y() - m_list->property("contentY").toReal() : m_list->height();
            if (!message || top >= m_list->height() || top + message->height() <= 0)
                continue;
            const int number = message->property("item").value<ChatMessageItem>().text.toInt();
            visible.numbers.append(number);
            visible.lowerEdges.insert(number, top + message->height());
        }
        return visible;
    }

    std::unique_ptr<ChatSession> m_session;
    std::unique_ptr<ViewUnderTest> m_page;
    QQuickItem* m_list = nullptr;
};
