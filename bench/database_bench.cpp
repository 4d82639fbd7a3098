#include "await.h"
#include "fakes/stored_messages.h"
#include "feature/conversations/domain/last_conversation_dao.h"
#include "feature/conversations/domain/message_repository.h"
#include "feature/conversations/infrastructure/clear_older_messages.h"

#include <QCoreApplication>
#include <QElapsedTimer>
#include <QTemporaryDir>
#include <QTextStream>
#include <QTimer>

using namespace Qt::StringLiterals;

static constexpr int conversationCount = 5'000;
static constexpr int messageCount = 200'000;

static Interlocutor interlocutor(int conversation)
{
    return {.id = QString::number(100'000 + conversation),
        .type = conversation % 5 == 0 ? InterlocutorType::conference : InterlocutorType::user};
}

static ChatMessage message(int number)
{
    const int conversation = int(number * 7919LL % conversationCount);
    return {.interlocutor = interlocutor(conversation),
        .text
        = u"Message %1, with a text of an ordinary length for such a conversation"_s.arg(number),
        .sequenceNumber = number,
        .conversationId = QString::number(conversation, 16),
        .messageId = QString::number(0x17f3a0000000 + number * 977LL, 16),
        .timestamp = QDateTime::fromSecsSinceEpoch(1'700'000'000 + number),
        .attachments = {}};
}

static IncomingChatMessage received(int number)
{
    const ChatMessage content = message(number);
    const bool isUser = content.interlocutor.type == InterlocutorType::user;
    return {content, isUser ? content.interlocutor.id : u"7"_s, number % 50 != 0};
}

static void fill(const std::shared_ptr<LocalDatabase>& database)
{
    LastConversationList conversations;
    for (int i = 0; i < conversationCount; ++i) {
        conversations.append({QString::number(i, 16), interlocutor(i),
            QDateTime::fromSecsSinceEpoch(1'700'000'000 + i)});
    }
    await(std::make_shared<LastConversationDao>(database)->reconcile({}, conversations));

    std::vector<IncomingChatMessage> incoming;
    std::vector<SentChatMessage> sent;
    for (int i = 0; i < messageCount; ++i) {
        if (i % 3 == 0)
            sent.push_back({message(i)});
        else
            incoming.push_back(received(i));
    }
    await(storeHistoryMessages(database, incoming, sent));
}

// Stores a message as the session does when it arrives.
static Task<> store(
    std::shared_ptr<MessageRepository> messages, IncomingChatMessage message, int& stored)
{
    co_await messages->storeArrivedMessages({message});
    ++stored;
}

// Prints the shortest time of all rounds, because other programs may slow down some of them.
static void measure(
    const QString& what, int rounds, const std::function<void()>& step,
    const std::function<void()>& before = [] { })
{
    QElapsedTimer time;
    double least = std::numeric_limits<double>::max();
    for (int i = 0; i < rounds; ++i) {
        before();
        time.start();
        step();
        least = std::min(least, double(time.nsecsElapsed()) / 1e6);
    }
    QTextStream(stdout) << what << ": " << QString::number(least, 'f', 1) << " ms\n";
}

int main(int argc, char** argv)
{
    const QCoreApplication application(argc, argv);
    const QTemporaryDir folder;
    const auto open = [path = folder.filePath(u"user.sqlite"_s)] {
        return await(LocalDatabase::open(path, QString(128, u'k')));
    };
    const auto waitUntil = [](const std::function<bool()>& isDone) {
        while (!isDone())
            QCoreApplication::processEvents(QEventLoop::WaitForMoreEvents);
    };

    measure(u"Storing 200,000 messages of 5,000 conversations"_s, 1, [&] { fill(open()); });

    measure(u"Opening the database and reading the conversations"_s, 10, [&] {
        const auto database = open();
        bool isRead = false;
        const auto list = LastConversationDao(database).watchLastConversationsQuery().subscribe(
            [&](const ListedConversations&) { isRead = true; });
        waitUntil([&] { return isRead; });
        await(database->close());
    });

    {
        const auto database = open();
        measure(
            u"Making the file again that somebody has deleted"_s, 3,
            [&] { await(database->write([](SqlConnection&) { })); },
            [&] { QFile::remove(folder.filePath(u"user.sqlite"_s)); });
        await(database->close());
    }

    const auto database = open();
    const auto conversations = std::make_shared<LastConversationDao>(database);
    const auto messages = std::make_shared<MessageRepository>(database);
    int updates = 0;
    const auto list = conversations->watchLastConversationsQuery().subscribe(
        [&](const ListedConversations&) { ++updates; });
    waitUntil([&] { return updates == 1; });

    int next = messageCount;
    const auto rest = [] { // watched queries pause after each change
        QEventLoop events;
        QTimer::singleShot(300, &events, &QEventLoop::quit);
        events.exec();
    };
    measure(
        u"A new message until the list shows it"_s, 10,
        [&] {
            updates = 0;
            await(messages->storeArrivedMessages({received(++next)}));
            waitUntil([&] { return updates >= 1; });
        },
        rest);
    measure(u"Storing 1,000 messages one by one"_s, 1, [&] {
        for (int i = 0; i < 1000; ++i)
            await(messages->storeArrivedMessages({received(++next)}));
    });
    measure(u"Storing 100,000 messages that come at once"_s, 1, [&] {
        int stored = 0;
        for (int i = 0; i < 100'000; ++i)
            std::ignore = store(messages, received(++next), stored);
        waitUntil([&] { return stored == 100'000; });
    });
    measure(u"Removing the old messages of 5,000 conversations"_s, 1,
        [&] { await(messages->clearOlderMessages()); });
}
