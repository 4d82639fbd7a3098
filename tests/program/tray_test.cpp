#include "program/program_under_test.h"

#include <QDBusArgument>
#include <QDBusConnection>
#include <QDBusMessage>
#include <QDBusPendingCall>
#include <QDBusVariant>
#include <QGuiApplication>
#include <QProcess>
#include <QTemporaryFile>
#include <QTest>
#include <QThread>

using namespace Qt::StringLiterals;

// The D-Bus service that tells a desktop's tray which icons to show.
class TrayWatcher : public QObject {
    Q_OBJECT
    Q_CLASSINFO("D-Bus Interface", "org.kde.StatusNotifierWatcher")
    Q_PROPERTY(bool IsStatusNotifierHostRegistered READ isShown)

public:
    bool isShown()
    {
        wasAsked = true;
        return hasHost;
    }

    std::atomic<bool> wasAsked = false;
    std::atomic<bool> hasHost = false;

public Q_SLOTS:
    void RegisterStatusNotifierItem(const QString& service) { Q_EMIT iconCame(service); }

Q_SIGNALS:
    void iconCame(const QString& service);
};

// A desktop's tray. The test clicks the program's icon and the entries of its menu.
class Tray : public QObject {
    Q_OBJECT

public:
    Tray()
        : m_bus(QDBusConnection::connectToBus(QDBusConnection::SessionBus, u"tray"_s))
    {
        connect(&m_watcher, &TrayWatcher::iconCame, this, [this](const QString& s) { m_icon = s; });
        m_watcher.moveToThread(&m_thread); // because the program waits for its replies
        m_thread.start();
        m_bus.registerObject(u"/StatusNotifierWatcher"_s, &m_watcher,
            QDBusConnection::ExportAllSlots | QDBusConnection::ExportAllProperties);
        m_bus.registerService(u"org.kde.StatusNotifierWatcher"_s);
    }

    ~Tray() override
    {
        m_thread.quit();
        m_thread.wait();
    }

    Q_DISABLE_COPY_MOVE(Tray)

    // The service may start before the panel that shows the icons.
    bool hasIcon()
    {
        if (!waitUntil([this] { return m_watcher.wasAsked.load(); }))
            return false;
        m_watcher.hasHost = true;
        m_bus.send(QDBusMessage::createSignal(u"/StatusNotifierWatcher"_s,
            u"org.kde.StatusNotifierWatcher"_s, u"StatusNotifierHostRegistered"_s));
        return waitUntil([this] { return !m_icon.isEmpty(); });
    }

    void clickIcon() const
    {
        ask(u"/StatusNotifierItem"_s, u"org.kde.StatusNotifierItem"_s, u"Activate"_s, {0, 0});
    }

    // Returns the ids of the menu's entries, by their texts.
    QMap<QString, int> menu() const
    {
        const QVariantList answer
            = ask(m_menu, m_menuInterface, u"GetLayout"_s, {0, -1, QStringList()});
        QMap<QString, int> entries;
        readEntry(answer.value(1).value<QDBusArgument>(), entries);
        return entries;
    }

    void choose(const QString& text) const
    {
        const int entry = menu().value(text, -1);
        ask(m_menu, m_menuInterface, u"Event"_s,
            {entry, u"clicked"_s, QVariant::fromValue(QDBusVariant(0)), 0U});
    }

private:
    static void readEntry(const QDBusArgument& entry, QMap<QString, int>& entries)
    {
        int id = 0;
        QVariantMap properties;
        entry.beginStructure();
        entry >> id >> properties;
        if (properties.contains(u"label"_s))
            entries.insert(properties[u"label"_s].toString(), id);
        entry.beginArray();
        while (!entry.atEnd()) {
            QDBusVariant child;
            entry >> child;
            readEntry(child.variant().value<QDBusArgument>(), entries);
        }
        entry.endArray();
        entry.endStructure();
    }

    QVariantList ask(const QString& path, const QString& interface, const QString& method,
        const QVariantList& arguments) const
    {
        QDBusMessage question = QDBusMessage::createMethodCall(m_icon, path, interface, method);
        question.setArguments(arguments);
        const QDBusPendingCall answer = m_bus.asyncCall(question);
        const bool isAnswered = waitUntil([&] { return answer.isFinished(); });
        if (!isAnswered || answer.isError())
            QTest::qFail(qPrintable(answer.error().message()), __FILE__, __LINE__);
        return answer.reply().arguments();
    }

    const QString m_menu = u"/MenuBar"_s;
    const QString m_menuInterface = u"com.canonical.dbusmenu"_s;
    QThread m_thread;
    TrayWatcher m_watcher;
    QDBusConnection m_bus;
    QString m_icon; // the D-Bus name of the program with the icon
};

// Detects that the program was asked to quit.
class QuitWatcher : public QObject {
    Q_OBJECT

public:
    QuitWatcher() { qApp->installEventFilter(this); }

    bool eventFilter(QObject* /*receiver*/, QEvent* event) override
    {
        wasToldToQuit |= event->type() == QEvent::Quit;
        return false;
    }

    bool wasToldToQuit = false;
};

// The program on a desktop with a tray. The test starts its own display and D-Bus.
class TrayTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void initTestCase()
    {
        m_displayNumber = start(m_display, u"Xvfb"_s, {u"-displayfd"_s, u"1"_s});
        // This bus starts no services. The computer's keyring would ask for a password.
        QTemporaryFile settings;
        QVERIFY(settings.open());
        settings.write("<busconfig><listen>unix:tmpdir=/tmp</listen><policy context='default'>"
                       "<allow send_destination='*'/><allow receive_sender='*'/><allow own='*'/>"
                       "</policy></busconfig>");
        settings.close();
        m_busAddress = start(m_bus, u"dbus-daemon"_s,
            {u"--config-file="_s + settings.fileName(), u"--nofork"_s, u"--print-address"_s});
    }

    void cleanupTestCase()
    {
        for (QProcess* process : {&m_bus, &m_display}) {
            process->terminate();
            process->waitForFinished();
        }
    }

    void theIconBringsTheClosedWindowBack()
    {
        ProgramUnderTest program;
        qputenv("DBUS_SESSION_BUS_ADDRESS", m_busAddress);
        qputenv("DISPLAY", ':' + m_displayNumber);
        qputenv("QT_QPA_PLATFORM", "xcb");
        qputenv("LANG", "en_GB.UTF-8");
        program.run({}, [](ProgramUnderTest& running) {
            Tray tray; // a tray may start after the program
            QVERIFY(tray.hasIcon());
            const QQuickWindow& window = *running.window();

            tray.choose(u"Close"_s);
            QTRY_VERIFY(!window.isVisible());
            QVERIFY(!QGuiApplication::quitOnLastWindowClosed());
            tray.clickIcon();
            QTRY_VERIFY(window.isVisible());
            tray.choose(u"Close"_s);
            QTRY_VERIFY(!window.isVisible());
            tray.choose(u"Show Orvo"_s); // for desktops on which each click opens the menu
            QTRY_VERIFY(window.isVisible());

            running.press(u"Create an account"_s);
            running.typeInto(u"Organization name"_s, u"Ala"_s);
            tray.choose(u"Close"_s);
            QTRY_VERIFY(!window.isVisible());
            const QuitWatcher quit;
            tray.choose(u"Quit Orvo"_s);
            QTRY_VERIFY(window.isVisible());
            running.press(u"Keep editing"_s);

            running.press(u"Polski"_s);
            QTRY_COMPARE(tray.menu().keys(),
                (QStringList{u"Pokaż Orvo"_s, u"Zakończ Orvo"_s, u"Zamknij"_s}));
            tray.choose(u"Zakończ Orvo"_s);
            QVERIFY(running.shows(u"Zmiany nie zostały zapisane."_s));
            QVERIFY(!quit.wasToldToQuit);
            running.press(u"Porzuć zmiany"_s);
            QTRY_VERIFY(quit.wasToldToQuit);
        });
    }

private:
    static QByteArray start(QProcess& process, const QString& program, const QStringList& arguments)
    {
        process.start(program, arguments);
        process.waitForReadyRead();
        return process.readLine().trimmed();
    }

    QProcess m_display;
    QProcess m_bus;
    QByteArray m_displayNumber;
    QByteArray m_busAddress;
};

QTEST_APPLESS_MAIN(TrayTest)
#include "tray_test.moc"
