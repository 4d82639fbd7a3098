#include "fakes/animated_gif.h"
#include "fakes/attachment_services.h"
#include "fakes/chat_session.h"
#include "feature/conversations/infrastructure/message_rows.h"
#include "scrolling.h"

#include <QQmlEngine>
#include <QQuickView>
#include <QThread>

// Scrolls through a chat with 2,000 pictures: first so fast that few are requested, then with all
// of them cached. Then shows a GIF with 300 frames of 2000 x 2000 pixels.

using namespace Qt::StringLiterals;

static const Interlocutor interlocutor{u"100000"_s, InterlocutorType::user};

static StoredChatMessage message(int number)
{
    const QString link = u"https://example.com/%1.png"_s.arg(number);
    return IncomingChatMessage{
        {.interlocutor = interlocutor,
            .text = link,
            .conversationId = u"c"_s,
            .messageId = QString::number(0x1000000 + number, 16),
            .timestamp = QDateTime::fromSecsSinceEpoch(1'700'000'000 + number * 300),
            .attachments = {{link, PeekType::image}}},
        interlocutor.id, true};
}

// Returns a JPEG in the size that chats use. Its pattern compresses about as badly as a photo.
static QByteArray photo()
{
    QImage image(750, 500, QImage::Format_RGB32);
    for (int y = 0; y < image.height(); ++y) {
        for (int x = 0; x < image.width(); ++x)
            image.setPixel(x, y, qRgb(x * y / 997 % 256, (x ^ y) % 256, (x + 2 * y) % 256));
    }
    QByteArray bytes;
    QBuffer buffer(&bytes);
    image.save(&buffer, "JPEG", 85);
    return bytes;
}

static std::unique_ptr<QQuickView> openChat(const char* what)
{
    auto window = std::make_unique<QQuickView>();
    window->engine()->addImportPath(u"qrc:/qt/qml"_s);
    window->resize(900, 700);
    window->setResizeMode(QQuickView::SizeRootObjectToView);
    window->setInitialProperties({{u"interlocutor"_s, QVariant::fromValue(interlocutor)},
        {u"attachments"_s, QUrl(u"qrc:/qt/qml/Orvo/Attachments/MessageAttachments.qml"_s)}});
    window->setSource(QUrl(u"qrc:/qt/qml/Orvo/Chat/ChatPage.qml"_s));
    window->show();
    QElapsedTimer timer;
    timer.start();
    while (timer.elapsed() < 2000)
        QCoreApplication::processEvents(QEventLoop::AllEvents, 10);
    QTextStream(stdout) << what << ", memory with the chat open: " << usedMegabytes() << " MB\n";
    return window;
}

static void scrollThrough(TimedApplication& application)
{
    const ChatSession session;
    const AttachmentServices attachments(photo());
    await(session.database->write([](SqlConnection& connection) {
        for (int i = 0; i < 2000; ++i)
            insertMissingMessages(connection, {message(i)});
    }));
    for (int i = 0; i < 2000; ++i)
        session.history->messages.append(message(i));
    const auto scrollUp = [&](const QString& what) {
        const auto window = openChat(qPrintable(what));
        auto* list = window->rootObject()->findChild<QQuickItem*>(u"chatMessages"_s);
        scroll(application, list, what, 2000 * 300.0);
    };
    scrollUp(u"Seen for the first time"_s);
    for (int i = 0; i < 2000; ++i) {
        const Promise<bool> loaded;
        const auto preview = services().resolve<LinkPreviews>()->follow(
            chatMessage(message(i)).attachments[0], [&](const PeekState& state) {
                if (state.kind == PeekState::Kind::loaded)
                    loaded.completeOnce(true);
            });
        await([](Promise<bool> end) -> Task<bool> { co_return co_await end; }(loaded));
    }
    for (const QString& what : {u"Stored"_s, u"Once more"_s})
        scrollUp(what);
}

static void lookAtMovement(TimedApplication& application)
{
    const ChatSession session;
    const QByteArray gif = AnimatedGif::make({2000, 2000}, 300);
    const AttachmentServices attachments(gif);
    session.history->messages.append(message(1));
    const auto window = openChat("A GIF");
    int images = 0;
    QObject::connect(window.get(), &QQuickWindow::frameSwapped, [&] { ++images; });
    double longest = 0;
    QElapsedTimer timer;
    timer.start();
    while (timer.elapsed() < 10'000) {
        application.takeBusyMilliseconds();
        QElapsedTimer frame;
        frame.start();
        while (frame.elapsed() < 16)
            QCoreApplication::processEvents(QEventLoop::AllEvents, 2);
        longest = std::max(longest, application.takeBusyMilliseconds());
    }
    QTextStream(stdout) << "A GIF of " << gif.size() / 1000
                        << " kB, images shown a second: " << images / 10
                        << ", memory after 10 s: " << usedMegabytes() << " MB\n";
    print(u"A GIF, the window's busiest 16 ms"_s, longest);
}

int main(int argc, char* argv[])
{
    TimedApplication application(argc, argv);
    scrollThrough(application);
    lookAtMovement(application);
}
