#include "core/messaging/message_ack_tracker.h"
#include "core/messaging/protocol/raw_packet.h"
#include "core/messaging/web_socket_session.h"
#include "fakes/fake_qv_client.h"
#include "local_backend.h"

#include <QElapsedTimer>
#include <QTextStream>
#include <QTimer>

#include <ctime>

using namespace Qt::StringLiterals;

// 100,000 texts of 200 bytes, a thousand to a message, from the network to their readers and their
// acknowledgements back: how much of a core that takes, and how long the window had to wait.
static constexpr int textsInMessage = 1000;
static constexpr int messages = 100;

static double processorTime()
{
    return double(std::clock()) * 1000 / CLOCKS_PER_SEC;
}

// Lets the back end send everything to this user, and gives the processor time that went by.
static double flood(LocalBackend& backend, quint32 number, const std::function<bool()>& isDone)
{
    const auto fields = QByteArray::fromHex("0A0700053637383930 1004 1809 2500F15365 2AC801")
        + QByteArray(200, 'a') + QByteArray::fromHex("490200000000000010 590001000000000010");
    const auto message = frameRawPacket({126, fields}).repeated(textsInMessage).toHex();
    const double start = processorTime();
    for (int i = 0; i < messages; ++i)
        backend.control(
            "send", {{u"number"_s, qint64(number)}, {u"hex"_s, QString::fromLatin1(message)}});
    while (!isDone())
        QCoreApplication::processEvents(QEventLoop::WaitForMoreEvents);
    return processorTime() - start;
}

int main(int argc, char* argv[])
{
    const QCoreApplication app(argc, argv);
    LocalBackend backend;
    QSslConfiguration tls = QSslConfiguration::defaultConfiguration();
    tls.addCaCertificates(QSslCertificate::fromPath(backend.certificateFile()));
    const auto session
        = std::make_shared<WebSocketSession>(ServerAddress{u"127.0.0.1"_s, backend.messagingPort()},
            tls, std::make_shared<SystemClock>());
    const auto client = std::make_shared<FakeQVClient>();
    const auto tracker = std::make_shared<MessageAckTracker>(client);

    bool isSignedIn = false;
    const Subscription states = session->socketStates.subscribe([&](QVSocketSessionState state) {
        if (state == QVSocketSessionState::ready)
            session->sendOnSocketSession(LoginRequest{
                .userId = {SignInIdentityType::numerical, u"12345"_s}, .password = u"orvo"_s});
    });
    const Subscription packets
        = session->incomingPackets.subscribe([&](const ServerPacket& packet) {
              isSignedIn |= std::holds_alternative<QVAccessTokenMessage>(packet);
              client->incomingPackets.publish(packet);
          });
    const Subscription acks = client->sentPackets.subscribe(
        [&](const ClientPacket& packet) { session->sendOnSocketSession(packet); });
    int received = 0;
    const Subscription texts
        = tracker->incomingTexts.subscribe([&](const IncomingChatMessage& message) {
              tracker->acknowledge(message);
              ++received;
          });
    while (!isSignedIn)
        QCoreApplication::processEvents(QEventLoop::WaitForMoreEvents);

    // What the window would do: something every few milliseconds.
    qint64 longestWait = 0;
    QElapsedTimer sinceLast;
    QTimer window;
    QObject::connect(&window, &QTimer::timeout, &window,
        [&] { longestWait = std::max(longestWait, sinceLast.restart()); });
    window.start(5);
    sinceLast.start();

    const double asking = flood(backend, 1, [] { return true; });
    longestWait = 0;
    const double total
        = flood(backend, 12345, [&] { return received == textsInMessage * messages; });
    QTextStream(stdout) << received
                        << " texts received, published and acknowledged: " << qRound(total - asking)
                        << " ms of one core, longest wait of the window " << longestWait << " ms\n";
}
