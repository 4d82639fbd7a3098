#include "fakes/chat_session.h"
#include "feature/conversations/infrastructure/message_rows.h"
#include "timing.h"

#include <QElapsedTimer>
#include <QFile>
#include <QGuiApplication>
#include <QQmlEngine>
#include <QQuickItem>
#include <QQuickView>
#include <QTemporaryDir>
#include <QTextStream>

// Opens a chat of 50,000 messages among 200,000 and scrolls through 10,000 of them: first as they
// come from the history service, page by page, then as they are stored.

using namespace Qt::StringLiterals;

static constexpr int messageCount = 50'000;
static const Interlocutor interlocutor{u"100000"_s, InterlocutorType::user};

// Knows how long the window's thread was busy.
class TimedApplication : public QGuiApplication {
public:
    using QGuiApplication::QGuiApplication;

    bool notify(QObject* receiver, QEvent* event) override
    {
        if (m_isBusy)
            return QGuiApplication::notify(receiver, event);
        m_isBusy = true;
        const double before = workedMilliseconds();
        const bool isHandled = QGuiApplication::notify(receiver, event);
        m_busy += workedMilliseconds() - before;
        m_isBusy = false;
        return isHandled;
    }

    double takeBusyMilliseconds() { return std::exchange(m_busy, 0); }

private:
    double m_busy = 0;
    bool m_isBusy = false;
};

static StoredChatMessage message(const Interlocutor& chat, int number)
{
    static const QStringList texts{u"Ok :)"_s,
        u"See you tomorrow at ten in the office, and bring the list of www.example.com with you"_s,
        u"Dziękuję!"_s,
        u"The table of yesterday has two new columns, and the sum at its end isn't that of last "
        "month. Who could look at it before it goes out to everybody?"_s};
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

static qint64 usedMegabytes()
{
    QFile file(u"/proc/self/statm"_s);
    return file.open(QFile::ReadOnly) ? file.readAll().split(' ')[1].toLongLong() * 4 / 1024 : 0;
}

static void scroll(TimedApplication& application, QQuickItem* list, const QString& what)
{
    const qint64 usedBefore = usedMegabytes();
    std::vector<double> frames;
    const auto contentY = [&] { return list->property("contentY").toReal(); };
    const auto count = [&] { return list->property("count").toInt(); };
    qreal distance = 0;
    while (distance < 10'000 * 75.0 && count() > 0) {
        const qreal before = contentY();
        application.takeBusyMilliseconds();
        QElapsedTimer timer;
        timer.start();
        const double worked = workedMilliseconds();
        QMetaObject::invokeMethod(list, "scrollBy", Q_ARG(qreal, -240));
        const double scrolled = workedMilliseconds() - worked;
        distance += before - contentY();
        while (timer.elapsed() < 16)
            QCoreApplication::processEvents(QEventLoop::AllEvents, 2);
        frames.push_back(scrolled + application.takeBusyMilliseconds());
    }
    std::ranges::sort(frames);
    print(what + u", a frame"_s, frames[frames.size() / 2]);
    print(what + u", 99 of 100 frames within"_s, frames[frames.size() * 99 / 100]);
    print(what + u", the slowest of "_s + QString::number(frames.size()), frames.back());
    QTextStream(stdout) << what << ", memory: " << usedBefore << " MB before, " << usedMegabytes()
                        << " MB after\n";
}

int main(int argc, char* argv[])
{
    TimedApplication application(argc, argv);
    const QTemporaryDir folder;
    const ChatSession session(folder.filePath(u"user.sqlite"_s));
    await(session.database->write([](SqlConnection& connection) {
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
        timer.restart();
        window.setInitialProperties({{u"interlocutor"_s, QVariant::fromValue(interlocutor)}});
        window.setSource(QUrl(u"qrc:/qt/qml/Orvo/Chat/ChatPage.qml"_s));
        auto* list = window.rootObject()->findChild<QQuickItem*>(u"chatMessages"_s);
        bool isShown = false;
        QObject::connect(&window, &QQuickWindow::frameSwapped,
            [&] { isShown = list->property("count").toInt() > 0; });
        while (!isShown)
            QCoreApplication::processEvents(QEventLoop::WaitForMoreEvents);
        print(source + u", until the chat shows"_s, double(timer.nsecsElapsed()) / 1e6);
        scroll(application, list, source);
    }
}
