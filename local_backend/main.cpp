#include "certificate.h"
#include "company/demonstration_company.h"
#include "company/large_company.h"
#include "messaging_server.h"
#include "outbox.h"
#include "services/services.h"
#include "shared_port.h"
#include "test_control.h"

#include <QCommandLineParser>
#include <QDir>
#include <QGuiApplication>
#include <QSocketNotifier>
#include <QStandardPaths>
#include <QTextStream>

#include <csignal>
#include <sys/signalfd.h>

using namespace Qt::StringLiterals;

// Quits the event loop on SIGTERM and SIGINT, so that changed data is written before the exit.
static void quitOnSignals(QCoreApplication& app)
{
    sigset_t signalsToStop;
    sigemptyset(&signalsToStop);
    sigaddset(&signalsToStop, SIGTERM);
    sigaddset(&signalsToStop, SIGINT);
    sigprocmask(SIG_BLOCK, &signalsToStop, nullptr);
    const int descriptor = signalfd(-1, &signalsToStop, SFD_CLOEXEC);
    auto* notifier = new QSocketNotifier(descriptor, QSocketNotifier::Read, &app);
    QObject::connect(notifier, &QSocketNotifier::activated, &app, &QCoreApplication::quit);
}

[[noreturn]] static void fail(const QString& message)
{
    QTextStream(stderr) << message << Qt::endl;
    std::exit(EXIT_FAILURE);
}

int main(int argc, char* argv[])
{
    qputenv("QT_QPA_PLATFORM", "offscreen"); // text in SVG pictures needs a QGuiApplication
    QGuiApplication app(argc, argv);
    QCoreApplication::setApplicationName(u"orvo-local-backend"_s);
    quitOnSignals(app);

    QCommandLineParser options;
    options.setApplicationDescription(
        u"Replaces the company's services on this computer, for development and tests."_s);
    options.addHelpOption();
    options.addOptions({
        {u"data"_s, u"The folder for the data."_s, u"folder"_s,
            QStandardPaths::writableLocation(QStandardPaths::AppDataLocation)},
        {u"port"_s, u"The port for HTTP requests; 0 chooses a free port."_s, u"number"_s,
            u"8700"_s},
        {u"messaging-port"_s, u"The port for messaging connections; 0 chooses a free port."_s,
            u"number"_s, u"0"_s},
        {u"large"_s, u"Creates a company of 5,000 people if the folder is empty."_s},
        {u"control"_s, u"Opens a port for commands from tests, for example to delay replies."_s},
    });
    options.process(app);

    const auto folder = options.value(u"data"_s);
    if (!QDir().mkpath(folder))
        fail(u"Can't create the folder "_s + folder);
    Company company(folder + u"/company.json"_s,
        options.isSet(u"large"_s)         ? addLargeCompany
            : options.isSet(u"control"_s) ? addDemonstrationCompany // tests add their own messages
                                          : addDemonstrationWithMessages);
    ContactLists contacts(company, folder + u"/contacts.json"_s);
    MessagingServer messaging(company, contacts);
    RestServer rest(folder);
    const auto messagingPort = options.value(u"messaging-port"_s).toUShort();
    if (!messaging.listen(certificateIn(folder), messagingPort))
        fail(u"The messaging port %1 is in use"_s.arg(messagingPort));
    Outbox outbox;
    MediaServer media("a secret for this machine only");
    Drive drive(folder + u"/drive"_s);
    Avatars avatars(folder + u"/avatars"_s);
    Packages packages(company, folder + u"/packages.json"_s);
    Backend backend{rest, company, messaging, contacts, outbox, media, drive, avatars, packages};
    addServices(backend);
    SharedPort sharedPort(rest, media);
    const auto port = sharedPort.open(options.value(u"port"_s).toUShort());
    if (port == 0)
        fail(u"The port %1 is in use"_s.arg(options.value(u"port"_s)));

    QTextStream out(stdout);
    std::optional<TestControl> control;
    if (options.isSet(u"control"_s)) {
        control.emplace(backend);
        out << "control 127.0.0.1:" << control->listen() << Qt::endl;
        out << "messaging 127.0.0.1:" << messaging.port() << Qt::endl;
    } else {
        out << signInGuide(company) << Qt::endl;
    }
    out << "backend 127.0.0.1:" << port << Qt::endl;
    return QCoreApplication::exec();
}
