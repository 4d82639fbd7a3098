#include "await.h"
#include "core/di/service_container.h"
#include "core/ui/avatars/interlocutor_profiles.h"
#include "fakes/fake_history_service.h"
#include "fakes/fake_qv_client.h"
#include "feature/chat/presentation/chat_message_item.h"
#include "feature/conversations/domain/message_draft_repository.h"
#include "feature/conversations/domain/message_repository.h"
#include "feature/conversations/infrastructure/stored_chat_history.h"
#include "feature/conversations/infrastructure/stored_pending_texts.h"
#include "feature/conversations/infrastructure/stored_read_marks.h"
#include "view_under_test.h"

using namespace Qt::StringLiterals;

static const Interlocutor jan{u"67890"_s, InterlocutorType::user};

class NumbersAsNames : public InterlocutorProfiles {
public:
    Subscription followDisplayName(
        const Interlocutor& interlocutor, std::function<void(const QString&)> listener) override
    {
        listener(interlocutor.id);
        return {};
    }
    Subscription followAvatar(const Interlocutor& /*interlocutor*/,
        std::function<void(const AvatarRecord&)> /*listener*/) override
    {
        return {};
    }
    Subscription followPresence(
        const QString& /*userId*/, std::function<void(PresenceStatus)> /*listener*/) override
    {
        return {};
    }
};

static ChatMessage message(int number)
{
    return {.interlocutor = jan,
        .text = QString::number(number),
        .conversationId = u"c"_s,
        .messageId = QString::number(0x100000 + number, 16),
        .timestamp = QDateTime::fromSecsSinceEpoch(1'700'000'000 + number * 600),
        .attachments = {}};
}

// The numbers of the messages in sight, from top to bottom, and where each one ends.
struct Sight {
    QList<int> numbers;
    QHash<int, qreal> places;
};

class ChatPageTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void init()
    {
        m_client = std::make_shared<FakeQVClient>();
        m_client->set(SignedInUser{12345});
        m_service = std::make_shared<FakeHistoryService>();
        m_database = await(LocalDatabase::open({}, {}));
        m_messages = std::make_shared<MessageRepository>(m_database, u"12345"_s);

        ServiceContainer& all = services();
        all.registerLazySingleton<Clock, SystemClock>();
        all.registerLazySingleton<QVClient>([this](auto&) { return m_client; });
        all.registerLazySingleton<LocalDatabase>([this](auto&) { return m_database; });
        all.registerLazySingleton<MessageRepository>([this](auto&) { return m_messages; });
        all.registerLazySingleton<ConversationHistoryRepository>(
            [this](auto&) { return m_service; });
        all.registerLazySingleton<InterlocutorProfiles, NumbersAsNames>();
        all.registerLazySingleton<Acknowledgements, Acknowledgements>();
        all.registerLazySingleton<MessageAckTracker, MessageAckTracker>();
        all.registerLazySingleton<LiveConnection, LiveConnection>();
        all.registerLazySingleton<ChatHistory, StoredChatHistory>();
        all.registerLazySingleton<PendingTexts, StoredPendingTexts>();
        all.registerLazySingleton<ReadMarks, StoredReadMarks>();
        all.registerLazySingleton<MessageDraftRepository, MessageDraftRepository>();
        m_client->set(QVConnectionState::connected);
        m_client->set(QVAuthState::authenticated);
    }
    void cleanup()
    {
        m_page.reset();
        await(m_database->read([](SqlConnection&) { return 0; })); // what was asked for has ended
        QCoreApplication::processEvents();
        services().clear();
        m_messages.reset();
        m_database.reset();
    }

    void scrollingUpShowsEveryMessageOnce()
    {
        static constexpr int count = 5000;
        for (int i = 0; i < count; ++i)
            addToHistory(i);
        open();
        QTRY_COMPARE(sight().numbers.value(sight().numbers.size() - 1), count - 1);

        int oldest = count;
        for (int step = 0; oldest > 0; ++step) {
            QVERIFY(step < 5000);
            if (step == 200)
                await(m_messages->clearOlderMessages());
            const Sight before = sight();
            const QList<int>& numbers = before.numbers;
            for (qsizetype i = 1; i < numbers.size(); ++i)
                QCOMPARE(numbers[i], numbers[i - 1] + 1);
            QVERIFY(numbers.last() + 1 >= oldest); // none was skipped
            oldest = numbers.first();

            const qreal distance = scroll(-400);
            const Sight after = sight();
            const int stays = numbers.first();
            if (distance != 0 && after.places.contains(stays))
                QCOMPARE(after.places[stays], before.places[stays] - distance);
            if (distance == 0)
                QTest::qWait(10); // older messages are on their way
        }
    }

private:
    void addToHistory(int number)
    {
        if (number % 3 == 0)
            m_service->messages.append(SentChatMessage{message(number)});
        else
            m_service->messages.append(IncomingChatMessage{message(number), jan.id, true});
    }

    void open(const QVariantMap& target = {})
    {
        QVariantMap properties = target;
        properties.insert(u"interlocutor"_s, QVariant::fromValue(jan));
        properties.insert(u"width"_s, 900);
        properties.insert(u"height"_s, 700);
        m_page = std::make_unique<ViewUnderTest>(
            QUrl(u"qrc:/qt/qml/Orvo/Chat/ChatPage.qml"_s), properties);
        QVERIFY(m_page->isShown());
        m_list = m_page->root()->findChild<QQuickItem*>(u"chatMessages"_s);
        QVERIFY(m_list);
    }

    // How far the list has moved.
    qreal scroll(qreal distance) const
    {
        const qreal before = m_list->property("contentY").toReal();
        QMetaObject::invokeMethod(m_list, "scrollBy", Q_ARG(qreal, distance));
        QCoreApplication::processEvents();
        return m_list->property("contentY").toReal() - before;
    }

    Sight sight() const
    {
        QMetaObject::invokeMethod(m_list, "forceLayout");
        QMap<qreal, int> found;
        const auto* contents = m_list->property("contentItem").value<QQuickItem*>();
        for (const QQuickItem* row : contents->childItems()) {
            const QVariant item = row->property("item");
            const qreal top = row->y() - m_list->property("contentY").toReal();
            const qreal bottom = top + row->height();
            const bool isInSight = row->isVisible() && bottom > 0 && top < m_list->height();
            if (item.canConvert<ChatMessageItem>() && isInSight)
                found.insert(bottom, item.value<ChatMessageItem>().text.toInt());
        }
        Sight sight{found.values(), {}};
        for (const auto& [place, number] : found.asKeyValueRange())
            sight.places.insert(number, place);
        return sight;
    }

    std::shared_ptr<FakeQVClient> m_client;
    std::shared_ptr<FakeHistoryService> m_service;
    std::shared_ptr<LocalDatabase> m_database;
    std::shared_ptr<MessageRepository> m_messages;
    std::unique_ptr<ViewUnderTest> m_page;
    QQuickItem* m_list = nullptr;
};

QTEST_MAIN(ChatPageTest)
#include "chat_page_test.moc"
