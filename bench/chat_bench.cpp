/*
 * Puts 150,000 messages of other chats into the database and the 50,000 of the measured chat into
 * the test's history service, then opens the chat page twice, each time in a new window. Both
 * rounds use the same session and database, so the second finds what the first has fetched. Their
 * order therefore gives the two labels their meaning.
 */
#include "fakes/chat_session.h"
#include "feature/conversations/infrastructure/message_rows.h"
#include "scrolling.h"

#include <QQmlEngine>
#include <QQuickView>
#include <QTemporaryDir>

// Opens a chat of 50,000 messages among 200,000 and scrolls through 10,000 of them: first while
// they are fetched from the history service, page by page, then from the database.

using namespace Qt::StringLiterals;

static constexpr int messageCount = 50'000;
static const Interlocutor interlocutor{u"100000"_s, InterlocutorType::user};

static StoredChatMessage message(const Interlocutor& chat, int number)
{
    static const QStringList texts{u"Ok :)"_s,
        u"See you tomorrow at ten in the office, and bring the list of www.example.com with you"_s,
        u"Dziękuję!"_s,
        u"The table of yesterday has two new columns, and the sum at its end isn't that of last "
        "month. Who could look at it before it goes out to everybody?"_s};
    // Everything follows from the number, so no two messages share an ID. Messages are 300 s
    // apart, and the IDs keep seven hexadecimal digits up to number 199,999, so that they sort
    // like the numbers.
    const ChatMessage content{.interlocutor = chat,
        .text = texts[number % texts.size()],
        .conversationId = u"c"_s + chat.id,
        .messageId = QString::number(0x1000000 + number, 16),
        .timestamp = QDateTime::fromSecsSinceEpoch(1'700'000'000 + number * 300),
        .attachments = {}};
    if (number % 3 == 0)
        return SentChatMessage{content};
    return IncomingChatMessage{content, chat.id, true};
}

int main(int argc, char* argv[])
{
    TimedApplication application(argc, argv);
    const QTemporaryDir folder;
    const ChatSession session(folder.filePath(u"user.sqlite"_s));
    await(session.database->write([](SqlConnection& connection) {
        // The numbers go on after those of the measured chat, from 50,000 to 199,999. They are
        // spread over 5,000 other chats, 30 messages in each.
        for (int i = 0; i < 150'000; ++i) {
            insertMissingMessages(
                connection, {message({QString::number(200'000 + i % 5000)}, messageCount + i)});
        }
    }));
    for (int i = 0; i < messageCount; ++i)
        session.history->messages.append(message(interlocutor, i));

    for (const QString& source : {u"From the history"_s, u"Stored"_s}) {
        QElapsedTimer timer;
        timer.start();
        QQuickView window;
        window.engine()->addImportPath(u"qrc:/qt/qml"_s);
        window.resize(900, 700);
        window.setResizeMode(QQuickView::SizeRootObjectToView);
        window.show();
        while (!window.isExposed())
            QCoreApplication::processEvents();
        // Starts again once the window is exposed, so creating it isn't counted.
        timer.restart();
        // Has to come before setSource(), which creates the page with these values.
        window.setInitialProperties({{u"interlocutor"_s, QVariant::fromValue(interlocutor)}});
        window.setSource(QUrl(u"qrc:/qt/qml/Orvo/Chat/ChatPage.qml"_s));
        // A page from the resources is loaded within setSource(), so its items can be searched at
        // once.
        auto* list = window.rootObject()->findChild<QQuickItem*>(u"chatMessages"_s);
        bool isShown = false;
        int emptyFrames = 0;
        QObject::connect(&window, &QQuickWindow::frameSwapped, [&] {
            isShown = list->property("count").toInt() > 0;
            emptyFrames += isShown ? 0 : 1;
        });
        while (!isShown)
            QCoreApplication::processEvents(QEventLoop::WaitForMoreEvents);
        print(source + u", until the chat shows"_s, double(timer.nsecsElapsed()) / 1e6);
        QTextStream(stdout) << source << ", drawn without messages before: " << emptyFrames
                            << " times\n";
        // Counts 75 pixels for a message, 750,000 in all.
        scroll(application, list, source, 10'000 * 75.0);
    }
}
