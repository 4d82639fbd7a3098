#include "app/router/app_router.h"
#include "core/di/service_container.h"
#include "core/messaging/qv_client.h"
#include "core/messaging/socket/socket_session.h"
#include "fakes/notification_server.h"
#include "load.h"
#include "local_backend.h"

#include <QTextStream>

using namespace Qt::StringLiterals;

// Attacks the whole program from a hostile server. Measures the program's peak memory, and how long
// its event loop is blocked.

// Signs in a second user, who writes to the program's user.
static std::shared_ptr<SocketSession> signInJan(const LocalBackend& backend)
{
    auto jan = services().resolve<SocketSessionFactory>()->openSession(
        {u"127.0.0.1"_s, backend.messagingPort()});
    QTest::qWait(500);
    jan->sendOnSocketSession(
        LoginRequest{.userId = {SignInIdentityType::numerical, u"67890"_s}, .password = u"orvo"_s});
    return jan;
}

static void measure(
    const QString& name, const ProgramUnderTest::Use& prepare, const ProgramUnderTest::Use& attack)
{
    ProgramUnderTest program;
    NotificationServer desktop;
    program.run({}, [&](ProgramUnderTest& running) {
        desktop.start();
        prepare(running);
        const qint64 before = peakMemory();
        const WindowWait window;
        attack(running);
        QTextStream(stdout) << name << ": " << peakMemory() << " MB of memory (" << before
                            << " MB before), longest wait of the window " << window.longest()
                            << " ms, toasts: " << desktop.texts().size() << Qt::endl;
    });
}

int main()
{
    LocalBackend backend;
    qputenv("ORVO_TEST_BACKEND", backend.address().toLocal8Bit());
    qputenv("ORVO_TEST_CA", backend.certificateFile().toLocal8Bit());
    qputenv("LANG", "en_GB.UTF-8");
    const auto start = [](ProgramUnderTest& program) { program.shows(u"QV Number / Email"_s); };
    const auto startSignedIn = [](ProgramUnderTest& program) {
        signIn(program);
        program.shows(u"Your menu"_s);
    };
    const auto openChat = [&](ProgramUnderTest& program) {
        startSignedIn(program);
        services().resolve<AppRouter>()->openChat({u"67890"_s, InterlocutorType::user});
        QTest::qWait(2000);
    };
    const auto receiveText = [&](const QJsonObject& disturbance) {
        return [&backend, disturbance](ProgramUnderTest&) {
            const auto jan = signInJan(backend);
            backend.control("packets", disturbance);
            jan->sendOnSocketSession(CliTextGenericPacket{
                .receiver = {SignInIdentityType::numerical, u"12345"_s}, .text = u"long"_s});
            QTest::qWait(5000);
        };
    };

    measure(u"500 texts to a group within a second"_s, startSignedIn, [&](ProgramUnderTest&) {
        const auto jan = signInJan(backend);
        for (quint32 number = 1; number <= 500; ++number) {
            jan->sendOnSocketSession(CliConferenceTextGenericPacket{
                .seqNumber = number, .conferenceId = 0x1a2b, .text = QString::number(number)});
            if (number % 5 == 0)
                QTest::qWait(10);
        }
        QTest::qWait(2000);
    });
    measure(u"frames without end before the login"_s, start, [&](ProgramUnderTest& program) {
        backend.control("packets", {{u"type"_s, 1}, {u"endless"_s, true}});
        signIn(program);
        QTest::qWait(5000);
    });
    measure(u"pongs without end"_s, startSignedIn, [&](ProgramUnderTest&) {
        backend.control("packets", {{u"type"_s, 161}, {u"endless"_s, true}});
        services().resolve<QVClient>()->ping();
        QTest::qWait(5000);
    });
    const QJsonObject endless{{u"type"_s, 126}, {u"endless"_s, true}};
    measure(u"texts without end"_s, startSignedIn, receiveText(endless));
    for (const int megabytes : {15, 100}) {
        measure(u"a text of %1 MB in an open chat"_s.arg(megabytes), openChat,
            receiveText({{u"type"_s, 126}, {u"text"_s, megabytes * 1'000'000}}));
    }
    const auto missTexts = [&](ProgramUnderTest& program) {
        start(program);
        const auto jan = signInJan(backend);
        for (quint32 number = 0; number < 50'000; ++number)
            jan->sendOnSocketSession(
                CliTextGenericPacket{.receiver = {SignInIdentityType::numerical, u"12345"_s},
                    .seqNumber = number,
                    .text = QString(200, u'a')});
        QTest::qWait(10'000);
    };
    measure(u"50,000 missed texts"_s, missTexts, [&](ProgramUnderTest& program) {
        int acknowledged = 0;
        const Subscription sent = services().resolve<QVClient>()->sentPackets.subscribe(
            [&](const ClientPacket& packet) {
                acknowledged += std::holds_alternative<CliAckGenericPacket>(packet);
            });
        QElapsedTimer time;
        time.start();
        signIn(program);
        std::ignore = QTest::qWaitFor([&] { return acknowledged >= 50'000; }, 60'000);
        QTextStream(stdout) << acknowledged << " acknowledged in " << time.elapsed() << " ms; ";
    });
    measure(u"a reply of 500 MB"_s, start, [&](ProgramUnderTest& program) {
        backend.control(
            "requests", {{u"path"_s, u"/user/organization"_s}, {u"size"_s, 500'000'000}});
        signIn(program);
        QTest::qWait(5000);
    });
}
