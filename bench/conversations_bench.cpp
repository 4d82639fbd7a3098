/*
 * Drives the real program through its window and services, and takes most times at the frame that
 * shows a result. waitForFrame() is the base of this: the functions change something, then wait
 * for a frame whose items or rows prove the change. The order in main() matters, because signing
 * in opens the list, openAgain() returns the list item that the next steps use, and the chat,
 * which takes its place, comes after them. Other users' texts arrive over sessions of their own,
 * through the same back end.
 */
#include "app/router/app_router.h"
#include "await.h"
#include "core/di/service_container.h"
#include "core/messaging/socket/socket_session.h"
#include "fakes/memory_stores.h"
#include "feature/chat/presentation/chat_message_item.h"
#include "feature/conversations/domain/search/conversation_search_state.h"
#include "feature/conversations/presentation/conversation_row.h"
#include "local_backend.h"
#include "program/program_under_test.h"
#include "stored_messages.h"
#include "timing.h"

#include <QAbstractItemModel>
#include <QElapsedTimer>
#include <QFile>
#include <QQuickItem>
#include <QTest>
#include <QTextStream>

#include <algorithm>

using namespace Qt::StringLiterals;

// Measures the conversation list of a user with 5,000 conversations and 200,000 messages, in the
// whole program with the local back end: the first sign-in, new texts, filters and scrolling.

static QQuickItem* findItem(QQuickItem* item, const char* type)
{
    // A hidden item ends the search of its whole branch, so items of a page that isn't shown
    // aren't found.
    if (!item->isVisible())
        return nullptr;
    // Only the start is compared, because Qt adds a suffix to the class names of QML types.
    if (QByteArray(item->metaObject()->className()).startsWith(type))
        return item;
    for (QQuickItem* child : item->childItems()) {
        if (QQuickItem* found = findItem(child, type))
            return found;
    }
    return nullptr;
}

static void print(const QString& what, std::vector<double> times)
{
    // Sorts its own copy, as the vector is passed by value. It needs at least one time; of 20 it
    // prints the eleventh as the middle one.
    std::ranges::sort(times);
    QTextStream(stdout) << what << ": " << QString::number(times[times.size() / 2], 'f', 1)
                        << " ms, at most " << QString::number(times.back(), 'f', 1) << " ms\n";
}

static double elapsed(const QElapsedTimer& timer)
{
    return double(timer.nsecsElapsed()) / 1e6;
}

// Returns when a frame has been shown for which isShown() is true.
static void waitForFrame(QQuickWindow* window, const std::function<bool()>& isShown)
{
    bool isDone = false;
    QObject context;
    // The context lives in this thread, so isShown() runs here and may look at items even if
    // another thread draws. It is destroyed before isDone, which ends the connection in time.
    QObject::connect(
        window, &QQuickWindow::frameSwapped, &context, [&] { isDone = isDone || isShown(); });
    // Nothing here asks for a frame, so callers have to change something visible first, or the
    // wait goes on.
    while (!isDone)
        QCoreApplication::processEvents(QEventLoop::WaitForMoreEvents);
}

static void signIn(ProgramUnderTest& program)
{
    std::ignore = program.shows(u"QV Number / Email"_s);
    program.type(u"12345"_s);
    QTest::keyClick(program.window(), Qt::Key_Tab);
    program.type(u"orvo"_s);
    QAccessible::setActive(false);
    QTest::keyClick(program.window(), Qt::Key_Return);

    QQuickItem* content = program.window()->contentItem();
    // The time starts at the first frame with the signed-in window, so the server's answer to the
    // sign-in isn't part of it.
    waitForFrame(program.window(), [&] { return findItem(content, "HomeShell"); });
    QElapsedTimer sinceWindow;
    sinceWindow.start();
    // The list can be there before its rows, so a visible tile inside it is required.
    waitForFrame(program.window(), [&] {
        QQuickItem* list = findItem(content, "ConversationScrollList");
        return list && findItem(list, "ConversationTile");
    });
    print(u"The list after the signed-in window, fetched for the first time"_s,
        std::vector{elapsed(sinceWindow)});
}

// Leaves the conversation list and opens it again, ten times. Stored conversations are shown before
// the server replies, as after a start.
static QQuickItem* openAgain(QQuickWindow* window)
{
    const auto router = services().resolve<AppRouter>();
    // Searched anew at each use, because the page is left and opened again and an earlier pointer
    // may no longer be valid.
    const auto list = [&] { return findItem(window->contentItem(), "ConversationScrollList"); };
    std::vector<double> times;
    for (int i = 0; i < 10; ++i) {
        router->go(u"/user-settings"_s);
        // Without this wait, the old list could still be visible and end the next wait at once.
        waitForFrame(window, [&] { return !list(); });
        QElapsedTimer sinceOpened;
        sinceOpened.start();
        router->go(u"/conversations"_s);
        waitForFrame(window, [&] { return list() && findItem(list(), "ConversationTile"); });
        times.push_back(elapsed(sinceOpened));
    }
    print(u"The list that is stored, from a press to its rows"_s, times);
    return list();
}

static QString firstOf(QQuickItem* list)
{
    // Gives the ID of the conversation in the top row, by which main() sees that a sender has
    // moved up.
    const auto* model = list->property("model").value<QAbstractItemModel*>();
    return model->data(model->index(0, 0), Qt::UserRole).value<ConversationRow>().id();
}

static QString newestText(QQuickItem* chat)
{
    const auto* model = chat->property("model").value<QAbstractItemModel*>();
    return model->data(model->index(0, 0), Qt::UserRole).value<ChatMessageItem>().text;
}

// Measures the time from the arrival of texts until a frame shows them. senderOf() returns the
// sender of each text.
static void receiveTexts(const QString& what, QQuickWindow* window, quint16 port,
    const std::function<QString(int)>& senderOf,
    const std::function<bool(const QString& sender, const QString& text)>& isShown)
{
    QElapsedTimer sinceArrival;
    // Listens on the program's own connection. The clock starts when the text reaches it, so the
    // time for the sender's connection and sign-in isn't included.
    const Subscription arrivals = services().resolve<QVClient>()->incomingPackets.subscribe(
        [&](const ServerPacket& packet) {
            if (std::holds_alternative<QVServerTextMessage>(packet))
                sinceArrival.start();
        });
    std::vector<double> times;
    for (int i = 0; i < 20; ++i) {
        const QString sender = senderOf(i);
        const QString text = u"Hej :) %1"_s.arg(i);
        // Each text gets a new session, because the sender is whoever signed in on it.
        const auto session
            = services().resolve<SocketSessionFactory>()->openSession({u"127.0.0.1"_s, port});
        const Subscription states
            = session->socketStates.subscribe([&](QVSocketSessionState state) {
                  if (state != QVSocketSessionState::ready)
                      return;
                  // The sign-in has to go first, as it tells the server whose text follows. Both
                  // are sent as soon as the socket is ready.
                  session->sendOnSocketSession(LoginRequest{
                      .userId = {SignInIdentityType::numerical, sender}, .password = u"orvo"_s});
                  session->sendOnSocketSession(CliTextGenericPacket{
                      .receiver = {SignInIdentityType::numerical, u"12345"_s}, .text = text});
              });
        waitForFrame(window, [&] { return isShown(sender, text); });
        times.push_back(elapsed(sinceArrival));
        // Lets work left over from this text end before the next one, outside the measured time.
        QTest::qWait(200);
    }
    print(what, times);
}

static void receiveTextsInChat(QQuickWindow* window, quint16 port)
{
    // The messages have to be stored before the chat is opened, so that it finds them.
    await(storeMessages(services().resolve<LocalDatabase>()));
    services().resolve<AppRouter>()->openChat(longConversation);
    QQuickItem* chat = nullptr;
    // The condition also sets chat, so after this wait it points to a list with at least one
    // message.
    waitForFrame(window, [&] {
        chat = findItem(window->contentItem(), "ChatMessageList");
        return chat && chat->property("count").toInt() > 0;
    });
    QTest::qWait(2000);
    // All texts come from the same person here, so the numbered text and not the sender tells that
    // the new one is shown.
    receiveTexts(
        u"A new text until the open chat shows it"_s, window, port,
        [](int) { return longConversation.id; },
        [=](const QString&, const QString& text) { return newestText(chat) == text; });
}

static void filter(QQuickWindow* window, QQuickItem* list)
{
    const auto search = services().resolve<ConversationSearchState>();
    const auto count = [&] { return list->property("count").toInt(); };
    // Taken without a filter and used as the sign that all rows are back. The number of
    // conversations therefore mustn't change while this runs.
    const int all = count();
    // The first sender in receiveTexts() as main() calls it, so this conversation has a message by
    // now.
    const Interlocutor somebody{u"102000"_s, InterlocutorType::user};
    for (const ConversationFilter& filter :
        {ConversationFilter{.onlyUnread = true}, ConversationFilter{.contact = somebody}}) {
        std::vector<double> shown;
        std::vector<double> removed;
        for (int i = 0; i < 10; ++i) {
            QElapsedTimer sinceChosen;
            sinceChosen.start();
            search->setConversationFilter(filter);
            waitForFrame(window, [&] { return count() < all; });
            shown.push_back(elapsed(sinceChosen));
            // start() sets the clock back to zero, so removing the filter is timed apart from
            // setting it.
            sinceChosen.start();
            search->resetConversationFilter();
            waitForFrame(window, [&] { return count() == all; });
            removed.push_back(elapsed(sinceChosen));
        }
        const QString name
            = filter.contact ? u"The filter \"one contact\""_s : u"The filter \"unread\""_s;
        print(name + u", until it shows"_s, shown);
        print(name + u", until all are back"_s, removed);
    }
}

static void scroll(QQuickWindow* window, QQuickItem* list)
{
    std::vector<double> times;
    for (int step = 1; step <= 1000; ++step) {
        const double before = workedMilliseconds();
        // originY is added because a list view can move the start of its content. 1,000 steps of
        // 120 pixels make 120,000, or 1,200 rows of 100.
        list->setProperty("contentY", list->property("originY").toDouble() + step * 120);
        // Any frame will do, since the new position causes one. Waiting for it hardly counts, as
        // processor time is measured.
        waitForFrame(window, [] { return true; });
        times.push_back(workedMilliseconds() - before);
    }
    print(u"Work for a frame while scrolling through 1,200 rows"_s, times);
}

static void printMemory()
{
    QFile status(u"/proc/self/status"_s);
    std::ignore = status.open(QFile::ReadOnly);
    const QByteArray text = status.readAll();
    // Skips the eight characters of the label and takes the number before the unit: 204800 kB is
    // printed as 200 MB. Pages mapped from files, such as libraries, aren't in this value.
    const auto kilobytes
        = text.mid(text.indexOf("RssAnon:") + 8).trimmed().split(' ').first().toLong();
    QTextStream(stdout) << "Memory of its own: " << kilobytes / 1024 << " MB\n";
}

int main()
{
    const LocalBackend backend({u"--large"_s});
    // Set before the program object exists, so that whatever reads the environment there or later
    // finds these values.
    qputenv("ORVO_TEST_BACKEND", backend.address().toLocal8Bit());
    qputenv("ORVO_TEST_CA", backend.certificateFile().toLocal8Bit());
    qputenv("LANG", "en_GB.UTF-8");
    std::ignore = std::freopen("/dev/null", "w", stderr); // the program's log
    ProgramUnderTest program;
    // Without a key store, the database would be in memory.
    services().substitute<SecureKeyStore>(std::make_shared<MemoryKeyStore>());
    program.run({}, [&](ProgramUnderTest& running) {
        signIn(running);
        QTest::qWait(2000);
        QQuickItem* list = openAgain(running.window());
        // The senders are 102000, 102010 and so on up to 102190. Each text needs another one,
        // since a repeated sender would already stand on top and end the wait too early.
        receiveTexts(
            u"A new text until its row stands on top"_s, running.window(), backend.messagingPort(),
            [](int i) { return QString::number(102'000 + i * 10); },
            [=](const QString& sender, const QString&) { return firstOf(list) == sender; });
        filter(running.window(), list);
        scroll(running.window(), list);
        receiveTextsInChat(running.window(), backend.messagingPort());
        // Comes last, so the figure includes what the list, the filters and the open chat have
        // left in memory.
        printMemory();
    });
}
