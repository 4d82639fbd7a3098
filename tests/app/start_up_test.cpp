/*
 * Tests start-up behaviour: how uncaught errors are logged, which service addresses an environment
 * gets, how a second start hands over to the first, and how the desktop entry and icon are
 * written. main creates the Application and passes one StartUpTest to QTest, which runs the
 * private slots on that thread. Tests that need files, sockets or locks work with real ones in
 * their own temporary folder. The message list, message handler, error guard and PATH belong to
 * the whole process, so tests that change them must set them back or clear them.
 */
#include "app/config/named_constants.h"
#include "app/startup/application.h"
#include "app/startup/error_guard.h"
#include "app/startup/single_instance.h"
#include "app/startup/url_scheme.h"
#include "core/async/race.h"

#include <QLocalSocket>
#include <QQmlComponent>
#include <QQmlEngine>
#include <QTemporaryDir>
#include <QTest>
#include <QTimer>

#include <sys/file.h>
#include <thread>

using namespace Qt::StringLiterals;

static QStringList entries;

// Stores log messages with the functions that they come from.
static void keepEntry(QtMsgType, const QMessageLogContext& context, const QString& message)
{
    // The bar marks where the function name ends, so a check that starts with a bar matches the
    // message from its very beginning.
    entries.append(QString::fromLatin1(context.function) + u"|"_s + message);
}

static Task<> saveDraft(Promise<bool> isWritten)
{
    if (!co_await isWritten)
        throw std::runtime_error("disk full");
}

class StartUpTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    // QTest calls this before each test, so entries[0] is always a message of the running test.
    void init() { entries.clear(); }

    void uncaughtErrorsAreLoggedOnceAndSurvived()
    {
        int reports = 0;
        // Counts reports apart from log entries, as the two totals differ at the end.
        installErrorGuard([&](std::exception_ptr, bool) { ++reports; });
        const QtMessageHandler former = qInstallMessageHandler(keepEntry);

        const Promise<bool> isWritten;
        // Nobody awaits this task, so its exception has no receiver and must reach the log through
        // the guard.
        std::ignore = saveDraft(isWritten);
        deliver(saveDraft(isWritten), this, [] { });
        // Both tasks wait on this one promise, so a single false makes each of them throw, giving
        // the first two entries.
        isWritten.completeOnce(false);

        // The throw happens during event dispatch inside processEvents(), not here, which makes it
        // the third entry.
        QTimer::singleShot(0, this, [] { throw std::runtime_error("in a handler"); });
        QCoreApplication::processEvents();

        QQmlEngine engine;
        logFrameworkErrors(engine);
        QQmlComponent view(&engine);
        // The name missing is undefined, so evaluating the binding in create() raises a QML error,
        // the fourth entry.
        view.setData("import QtQml\nQtObject { property int count: missing.size }", {});
        const std::unique_ptr<QObject> object(view.create());

        // Replaces the counting callback, so the next error is still logged but not counted: five
        // entries, four reports.
        installErrorGuard();
        onPlatformError(std::make_exception_ptr(std::runtime_error("unreported")));
        // Restored before the checks, because a failing QCOMPARE or QVERIFY returns from the
        // function at once.
        qInstallMessageHandler(former);

        QCOMPARE(entries.size(), 5);
        QVERIFY(entries[0].contains(u"saveDraft"));
        QVERIFY(entries[0].endsWith(u"|Zoned error\nstd::runtime_error: disk full"));
        QVERIFY(entries[1].contains(u"StartUpTest::uncaughtErrors")); // the caller of deliver()
        QVERIFY(entries[2].endsWith(u"|Platform error\nstd::runtime_error: in a handler"));
        QVERIFY(entries[3].contains(u"|Framework error: "));
        QCOMPARE(reports, 4);
    }

    void everyEnvironmentHasItsServices_data()
    {
        QTest::addColumn<Environment>("environment");
        QTest::addColumn<QString>("organization");
        QTest::addColumn<QString>("cities");
        QTest::addColumn<QString>("avatars");

        QTest::newRow("prod") << Environment::prod << u"https://web.orvo.example/api/ravn"_s
                              << u"https://dictionaries.orvo.example/dictionaries/lang,{language}"_s
                              << u"avatars.orvo.example"_s;
        // Differs from prod in the organization address only; dictionaries and avatars are shared.
        QTest::newRow("rc") << Environment::rc << u"https://web.rc.orvo.example/api/ravn"_s
                            << u"https://dictionaries.orvo.example/dictionaries/lang,{language}"_s
                            << u"avatars.orvo.example"_s;
        QTest::newRow("test")
            << Environment::test << u"http://127.0.0.1:8700/web/api/ravn"_s
            << u"http://127.0.0.1:8700/dictionaries/dictionaries/lang,{language}"_s
            << u"127.0.0.1:8700"_s;
    }

    void everyEnvironmentHasItsServices()
    {
        QFETCH(Environment, environment);
        QFile settings(QStringLiteral(ORVO_EXAMPLE_SETTINGS));
        QVERIFY(settings.open(QFile::ReadOnly));

        ServiceContainer container;
        RegistrationHelper helper(container, environment);
        registerNamedConstants(helper, environment, parseDeployment(settings.readAll()));
        const auto address
            = [&](const QString& name) { return container.resolveNamed<QString>(name); };
        QTEST(address(u"organizationApiClientBaseUrl"_s), "organization");
        QTEST(address(u"dictionaryApiClientBaseUrl"_s), "cities");
        QTEST(address(u"avatarBaseUrl"_s), "avatars");
    }

    void aSettingsFileWithoutAHostIsRefused()
    {
        ServiceContainer container;
        RegistrationHelper helper(container, Environment::prod);
        QVERIFY_THROWS_EXCEPTION(std::invalid_argument, parseDeployment("{hosts"));
        QVERIFY_THROWS_EXCEPTION(std::invalid_argument,
            registerNamedConstants(helper, Environment::prod, parseDeployment("{\"hosts\":{}}")));
    }

    void laterStartsAreReceivedAfterInvalidMessages()
    {
        const QTemporaryDir folder;
        SingleInstance first(folder.filePath(u"orvo"_s));
        QVERIFY(first.ensureSingleInstance({}));
        QList<QStringList> heard;
        const Subscription later = first.laterStarts.subscribe(
            [&](const QStringList& arguments) { heard.append(arguments); });

        // The first message is not JSON. The second is a well-formed list of one string, 20,004
        // bytes long, so only its size can get it refused. Neither may appear in heard or stop
        // later messages.
        for (const QByteArray& message :
            {QByteArray("no list"), "[\"" + QByteArray(20'000, 'x') + "\"]"}) {
            QLocalSocket socket;
            socket.connectToServer(folder.filePath(u"orvo.socket"_s));
            socket.write(message);
            socket.disconnectFromServer();
        }
        for (const QStringList& arguments : {QStringList{u"orvo://open/zażółć"_s}, QStringList()})
            QVERIFY(!SingleInstance(folder.filePath(u"orvo"_s)).ensureSingleInstance(arguments));
        // The receiving instance lives on this thread, so messages arrive only while this macro
        // runs the event loop. The start without arguments must still be heard, as an empty list.
        QTRY_COMPARE(heard, (QList<QStringList>{{u"orvo://open/zażółć"_s}, {}}));

        first.release();
        QVERIFY(SingleInstance(folder.filePath(u"orvo"_s)).ensureSingleInstance({}));
    }

    void aStartWaitsForAnEndingProgram()
    {
        const QTemporaryDir folder;
        QFile lock(folder.filePath(u"orvo.lock"_s));
        QVERIFY(lock.open(QFile::WriteOnly));
        QCOMPARE(flock(lock.handle(), LOCK_EX), 0);
        // Closing the file gives up the lock after 100 ms. The thread is declared last, so it is
        // joined before the file and folder it depends on are destroyed.
        const std::jthread ending([&] {
            QThread::msleep(100);
            lock.close();
        });
        QVERIFY(SingleInstance(folder.filePath(u"orvo"_s)).ensureSingleInstance({}));
    }

    void theUrlSchemeIsRegistered()
    {
        const QTemporaryDir folder;
        const QString file = folder.filePath(u"applications/orvo.desktop"_s);
        registerUrlScheme(folder.filePath(u"applications"_s), u"/opt/my \"$x\\100%/orvo"_s);
        QFile entry(file);
        QVERIFY(entry.open(QFile::ReadOnly));
        const QByteArray text = entry.readAll();
        QVERIFY(text.contains("\nMimeType=x-scheme-handler/orvo;\n"));
        // Two escapes apply in turn. Quoting puts a backslash before the quote, the dollar and the
        // backslash; then every backslash is doubled. The quote thus gets two backslashes, and the
        // single backslash becomes four. The percent sign is doubled to keep it apart from field
        // codes such as the final %u.
        const QByteArray command = "Exec=\"/opt/my \\\\\"\\\\$x\\\\\\\\100%%/orvo\" %u";
        QVERIFY(text.contains(command));
        installIcon(folder.path());
        QVERIFY(QFile::exists(folder.filePath(u"icons/hicolor/scalable/apps/orvo.svg"_s)));
    }

    void anOldIconIsReplaced()
    {
        const QTemporaryDir folder;
        installIcon(folder.path());
        QFile icon(folder.filePath(u"icons/hicolor/scalable/apps/orvo.svg"_s));
        QVERIFY(icon.open(QFile::ReadWrite));
        const QByteArray current = icon.readAll();
        icon.seek(0);
        // Same length but different content, so comparing sizes would not reveal the old icon.
        icon.write(QByteArray(current.size(), ' '));
        icon.close();
        installIcon(folder.path());
        QVERIFY(icon.open(QFile::ReadOnly));
        QCOMPARE(icon.readAll(), current);
    }

    // update-desktop-database may be installed later.
    void theRegistrationIsRepeatedUntilItSucceeds()
    {
        const QTemporaryDir folder;
        QFile tool(folder.filePath(u"update-desktop-database"_s));
        const QByteArray path = qgetenv("PATH");
        qputenv("PATH", folder.path().toLocal8Bit() + ':' + path);
        const auto registered = [&] {
            registerUrlScheme(folder.path(), u"/opt/orvo"_s);
            // Removing the marker lets each call be judged alone; without a new one, the wait runs
            // its full second.
            return QTest::qWaitFor([&] { return QFile::exists(folder.filePath(u"told"_s)); }, 1000)
                && QFile::remove(folder.filePath(u"told"_s));
        };
        registered();
        QVERIFY(tool.open(QFile::WriteOnly));
        // The marker is touched last, so the cache is complete once the marker is seen.
        tool.write("#!/bin/sh\n"
                   "echo 'x-scheme-handler/orvo=orvo.desktop;' > \"$1/mimeinfo.cache\"\n"
                   "touch \"$1/told\"\n");
        tool.close();
        tool.setPermissions(QFile::ReadOwner | QFile::ExeOwner);
        QVERIFY(registered());
        // The cache now names the handler, so the tool must not run again.
        QVERIFY(!registered());
        qputenv("PATH", path);
    }
};

int main(int argc, char* argv[])
{
    Application application(argc, argv);
    StartUpTest test;
    return QTest::qExec(&test, argc, argv);
}
#include "start_up_test.moc"
