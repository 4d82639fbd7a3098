/*
 * Checks that an exception thrown by a view ends the program with a failure, but not before a
 * running database write is finished. The test starts its own executable again with --broken, once
 * for each way of throwing. That process opens a database, starts a slow write and lets the view
 * throw. The test then checks its output and exit code and looks for the written table in the
 * file.
 */
#include "app/startup/application.h"
#include "app/startup/error_guard.h"
#include "await.h"
#include "core/database/local_database.h"
#include "core/di/service_container.h"

#include <QProcess>
#include <QQmlComponent>
#include <QTemporaryDir>
#include <QTest>

using namespace Qt::StringLiterals;

// Both processes open the same file, so they must use the same password.
static const QString password = u"key"_s;

class Thrower : public QObject {
    Q_OBJECT

public:
    Q_INVOKABLE static void run() { throw std::runtime_error("in a call"); }
};

class Unbuildable : public QObject {
    Q_OBJECT

public:
    Unbuildable() { throw std::runtime_error("in a constructor"); }
};

// Runs in its own process. A view throws an exception while data is being stored, which must end
// the process.
static int runWithBrokenViews(const QString& file, const QString& view)
{
    installErrorGuard();
    const auto database = await(LocalDatabase::open(file, password));
    services().registerLazySingleton<LocalDatabase>(
        [database](ServiceContainer&) { return database; });
    qmlRegisterType<Thrower>("Test", 1, 0, "Thrower");
    qmlRegisterType<Unbuildable>("Test", 1, 0, "Unbuildable");

    QQmlEngine engine;
    Application::guardViews(&engine);
    QQmlComponent component(&engine);
    component.setData("import QtQuick\nimport Test\nItem {" + view.toUtf8() + "}", {});
    std::unique_ptr<QObject> item;
    // Runs when the event loop starts, so after the write below has been started.
    QTimer::singleShot(0, &component, [&] { item.reset(component.create()); });
    std::ignore = database->write([](SqlConnection& connection) {
        // Gives the view time to throw while the write is unfinished.
        QThread::msleep(200);
        connection.execute("CREATE TABLE stored (id INTEGER)");
    });
    // Nothing else here quits the loop. If the exception doesn't end the process, the wait in the
    // test runs out.
    return QCoreApplication::exec();
}

class BrokenViewsTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void dataIsStoredBeforeTheProgramEnds_data()
    {
        QTest::addColumn<QString>("view");
        QTest::newRow("a call")
            << u"Thrower { id: thrower }"
               "Timer { running: true; interval: 1; onTriggered: thrower.run() }"_s;
        QTest::newRow("a new view") << u"Unbuildable { }"_s;
    }

    void dataIsStoredBeforeTheProgramEnds()
    {
        QFETCH(QString, view);
        const QTemporaryDir folder;
        const QString file = folder.filePath(u"orvo.sqlite"_s);
        QProcess process;
        process.setProcessChannelMode(QProcess::MergedChannels);
        process.start(QCoreApplication::applicationFilePath(), {u"--broken"_s, file, view});
        QVERIFY(process.waitForFinished());
        const QByteArray output = process.readAll();
        QVERIFY2(process.exitStatus() == QProcess::NormalExit, output);
        QCOMPARE(process.exitCode(), EXIT_FAILURE);
        // Fits both messages, "in a call" and "in a constructor".
        QVERIFY2(output.contains("std::runtime_error: in a"), output);

        // The file is opened after the other process has ended. The query finds a row if the table
        // was really stored.
        const auto database = await(LocalDatabase::open(file, password));
        QVERIFY(await(database->read([](SqlConnection& connection) {
            return connection.first<qint64>("SELECT 1 FROM sqlite_master WHERE name = 'stored'");
        })));
    }
};

int main(int argc, char* argv[])
{
    Application application(argc, argv);
    const QStringList arguments = Application::arguments();
    // `value` gives an empty string for a missing argument, so a plain run goes on to the tests.
    if (arguments.value(1) == u"--broken")
        return runWithBrokenViews(arguments.value(2), arguments.value(3));
    BrokenViewsTest test;
    return QTest::qExec(&test, argc, argv);
}
#include "broken_views_test.moc"
