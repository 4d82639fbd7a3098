#include "program/program_under_test.h"

#include <QDateTime>
#include <QFileInfo>
#include <QProcess>
#include <QTest>

using namespace Qt::StringLiterals;

class StartTest : public QObject {
    Q_OBJECT

    static bool endsByItself(QProcess& later)
    {
        later.start(QStringLiteral(ORVO_PROGRAM), {u"orvo://open/conversations"_s});
        return later.waitForFinished() && later.exitStatus() == QProcess::NormalExit
            && later.exitCode() == 0;
    }

private Q_SLOTS:
    void laterStartsBringTheWindowBack_data()
    {
        QTest::addColumn<bool>("hasRuntimeFolder");
        QTest::newRow("in a session") << true;
        QTest::newRow("without a folder for sockets") << false;
    }

    void laterStartsBringTheWindowBack()
    {
        QFETCH(bool, hasRuntimeFolder);
        ProgramUnderTest program;
        if (!hasRuntimeFolder)
            qunsetenv("XDG_RUNTIME_DIR");
        const int exitCode = program.run({}, [](ProgramUnderTest& running) {
            for (int start = 0; start < 2; ++start) {
                running.window()->showMinimized();
                QProcess later;
                QVERIFY(endsByItself(later));
                QTRY_VERIFY(running.window()->windowState() != Qt::WindowMinimized);
            }
        });
        QCOMPARE(exitCode, 0);
    }

    // The desktop has no keyboard and no mouse, which is the hardest case for Qt.
    void startsOnWaylandDesktops()
    {
        ProgramUnderTest program;
        QProcess desktop;
        desktop.start(u"weston"_s, {u"--backend=headless-backend.so"_s, u"--socket=desktop"_s});
        QTRY_VERIFY(QFile::exists(program.home.filePath(u"desktop"_s)));

        const QByteArray platform = qgetenv("QT_QPA_PLATFORM");
        qputenv("QT_QPA_PLATFORM", "wayland");
        qputenv("WAYLAND_DISPLAY", "desktop");
        const int exitCode = program.run({}, [](ProgramUnderTest& running) {
            QTRY_VERIFY(running.shows(u"Password"_s));
            QTRY_VERIFY(running.window()->isExposed());
        });
        qputenv("QT_QPA_PLATFORM", platform);
        desktop.terminate();
        desktop.waitForFinished();
        QCOMPARE(exitCode, 0);
    }

    void startsAgainAfterACrash()
    {
        const ProgramUnderTest program;
        const QString socket = program.home.filePath(u"orvo-test.socket"_s);
        QProcess crashed;
        crashed.start(QStringLiteral(ORVO_PROGRAM), {});
        QTRY_VERIFY(QFile::exists(socket));
        const QDateTime before = QFileInfo(socket).lastModified();
        crashed.kill();
        QVERIFY(crashed.waitForFinished());

        QProcess next;
        next.start(QStringLiteral(ORVO_PROGRAM), {});
        QTRY_VERIFY(QFileInfo(socket).lastModified() > before);
        QProcess later;
        QVERIFY(endsByItself(later));
        QVERIFY(!next.waitForFinished(0));
        next.kill();
        next.waitForFinished();
    }

    void saysWhyItCantStart()
    {
        ProgramUnderTest program;
        // A file in place of the folder, because permissions don't stop a test that runs as root.
        QVERIFY(QFile(program.home.filePath(u".config"_s)).open(QFile::WriteOnly));
        const int exitCode = program.run({}, [](ProgramUnderTest& running) {
            QVERIFY(running.window());
            const QString reason = running.window()->property("reason").toString();
            QVERIFY(reason.contains(u".config/orvo-test"));
            QVERIFY(running.shows(reason));
            QProcess other; // meanwhile another instance can start
            other.start(QStringLiteral(ORVO_PROGRAM), {});
            QVERIFY(!other.waitForFinished(1000));
            other.kill();
            other.waitForFinished();
        });
        QCOMPARE(exitCode, 1);
    }
};

QTEST_APPLESS_MAIN(StartTest)
#include "start_test.moc"
