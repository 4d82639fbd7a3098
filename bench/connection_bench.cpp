#include "await.h"
#include "core/messaging/protocol/raw_packet.h"
#include "core/messaging/socket/web_socket_session.h"
#include "core/platform/local_time_zone.h"
#include "fakes/fake_qv_client.h"
#include "feature/conversations/infrastructure/session_message_handlers.h"
#include "local_backend.h"
#include "timing.h"

#include <QElapsedTimer>
#include <QTextStream>
#include <QtEndian>

using namespace Qt::StringLiterals;

// Receives and stores 100,000 texts of 200 bytes, a thousand in each message, and acknowledges
// them. Measures the time until all are stored, the processor time of the window's thread, and how
// long its events had to wait.
static constexpr int textsInMessage = 1000;
static constexpr int messages = 100;

// Returns one message with many texts, in hexadecimal, as the local back end's test control expects
// it.
static QString messageOfTexts(int number)
{
    QByteArray message;
    for (int i = 0; i < textsInMessage; ++i) {
        const quint64 id = qToLittleEndian(0x1000000000000000U + number * textsInMessage + i);
        message += frameRawPacket({126,
            QByteArray::fromHex("0A0700053637383930 1004 1809 2500F15365 2AC801")
                + QByteArray(200, 'a') + 'I' + QByteArray(reinterpret_cast<const char*>(&id), 8)
                + QByteArray::fromHex("590001000000000010")});
    }
    return QString::fromLatin1(message.toHex());
}

int main(int argc, char* argv[])
{
    setTimeZoneVariable(); // as in the program
    const QCoreApplication app(argc, argv);
    LocalBackend backend;
    QSslConfiguration tls = QSslConfiguration::defaultConfiguration();
    tls.addCaCertificates(QSslCertificate::fromPath(backend.certificateFile()));
    const auto session
        = std::make_shared<WebSocketSession>(ServerAddress{u"127.0.0.1"_s, backend.messagingPort()},
            tls, std::make_shared<SystemClock>());
    const QTemporaryDir folder;
    const auto database = await(LocalDatabase::open(folder.filePath(u"bench.sqlite"_s), u"key"_s));
    const auto client = std::make_shared<FakeQVClient>();
    const auto tracker
        = std::make_shared<MessageAckTracker>(client, std::make_shared<Acknowledgements>(client));
    const Subscription handler = IncomingMessageHandler{tracker,
        std::make_shared<ArrivingTexts>(client, tracker,
            std::make_shared<MessageRepository>(database), std::make_shared<SystemClock>())}();

    bool isSignedIn = false;
    const Subscription states = session->socketStates.subscribe([&](QVSocketSessionState state) {
        if (state == QVSocketSessionState::ready)
            session->sendOnSocketSession(LoginRequest{
                .userId = {SignInIdentityType::numerical, u"12345"_s}, .password = u"orvo"_s});
    });
    const Subscription packets
        = session->incomingPackets.subscribe([&](const ServerPacket& packet) {
              isSignedIn |= std::holds_alternative<QVAccessTokenMessage>(packet);
              client->receive(packet);
          });
    session->holdPackets(false);
    int acknowledged = 0;
    const Subscription acks = client->sentPackets.subscribe([&](const ClientPacket& packet) {
        session->sendOnSocketSession(packet);
        client->sent.clear(); // saves memory
        ++acknowledged;
    });
    while (!isSignedIn)
        QCoreApplication::processEvents(QEventLoop::WaitForMoreEvents);

    QStringList texts;
    for (int i = 0; i < messages; ++i)
        texts.append(messageOfTexts(i));

    // Measures how long events of the window's thread have to wait.
    qint64 maxWait = 0;
    QElapsedTimer sinceLast;
    QTimer window;
    QObject::connect(&window, &QTimer::timeout, &window,
        [&] { maxWait = std::max(maxWait, sinceLast.restart()); });
    window.start(5);
    sinceLast.start();
    QElapsedTimer sinceStart;
    sinceStart.start();
    const double processorAtStart = workedMilliseconds();
    // Sent by another thread, so that the measured processor time doesn't include the requests.
    const std::unique_ptr<QThread> asking(QThread::create([&] {
        for (const QString& message : texts)
            backend.control("send", {{u"number"_s, 12345}, {u"hex"_s, message}});
    }));
    asking->start();
    while (acknowledged < textsInMessage * messages)
        QCoreApplication::processEvents(QEventLoop::WaitForMoreEvents);
    const double worked = workedMilliseconds() - processorAtStart;
    asking->wait();
    QTextStream(stdout) << acknowledged << " texts received, stored and acknowledged in "
                        << sinceStart.elapsed() << " ms, of which the window's thread worked "
                        << qRound(worked) << " ms; longest wait of the window " << maxWait
                        << " ms\n";
}
