#include "program/program_under_test.h"

#include "app/startup/start_up.h"
#include "deadlines.h"

#include <QGuiApplication>
#include <QQuickItem>
#include <QSignalSpy>
#include <QTimer>

#include <sys/wait.h>
#include <unistd.h>

using namespace Qt::StringLiterals;

static std::function<void()> whenStarted;

// Qt calls this in the constructor of each application object, so `whenStarted` runs as soon as the
// event loop starts.
static void followStart()
{
    if (whenStarted)
        QTimer::singleShot(0, qApp, whenStarted);
}
Q_COREAPP_STARTUP_FUNCTION(followStart)

ProgramUnderTest::ProgramUnderTest()
{
    for (const char* folder : {"XDG_CONFIG_HOME", "XDG_DATA_HOME", "XDG_CACHE_HOME"})
        qunsetenv(folder);
    qputenv("HOME", home.path().toLocal8Bit());
    qputenv("XDG_RUNTIME_DIR", home.path().toLocal8Bit());
    qputenv("DBUS_SESSION_BUS_ADDRESS", "unix:path=/nowhere");
}

static int runHere(const QStringList& arguments)
{
    QByteArrayList texts{"orvo"};
    for (const QString& argument : arguments)
        texts.append(argument.toLocal8Bit());
    std::vector<char*> pointers;
    for (QByteArray& text : texts)
        pointers.push_back(text.data());
    return runApplication(static_cast<int>(pointers.size()), pointers.data());
}

int ProgramUnderTest::run(const QStringList& arguments, Use use)
{
    // Screen readers see only the first application object of a process, so each run gets its own
    // process.
    static constexpr int ended = 100; // added to the exit code; that of a crash is smaller
    std::fflush(stdout);
    const pid_t process = fork();
    if (process == 0) {
        whenStarted = [&] {
            QAccessible::setActive(true);
            use(*this);
            QCoreApplication::quit();
        };
        const int exitCode = runHere(arguments);
        std::fflush(stdout);
        // Skips the leak check, which would report the test's own thread.
        std::_Exit(QTest::currentTestFailed() ? 0 : ended + exitCode);
    }
    int status = 0;
    waitpid(process, &status, 0);
    if (!WIFEXITED(status) || WEXITSTATUS(status) < ended)
        QTest::qFail("the program crashed or failed as told above", __FILE__, __LINE__);
    return WEXITSTATUS(status) - ended;
}

QQuickWindow* ProgramUnderTest::window() const
{
    return qobject_cast<QQuickWindow*>(QGuiApplication::topLevelWindows().value(0));
}

static QAccessibleInterface* findIn(QAccessibleInterface* item, const QString& name)
{
    if (!item || item->state().invisible)
        return nullptr;
    // The names of files begin with the sender. Pages are skipped, because they are named after
    // their heading.
    const QString text
        = item->role() == QAccessible::LayeredPane ? QString() : item->text(QAccessible::Name);
    if (text == name || text.endsWith(u": "_s + name)
        || text + u", "_s + item->text(QAccessible::Description) == name)
        return item;
    for (int index = 0; index < item->childCount(); ++index) {
        if (QAccessibleInterface* found = findIn(item->child(index), name))
            return found;
    }
    return nullptr;
}

static QAccessibleInterface* lastDialogIn(QAccessibleInterface* item)
{
    if (!item || item->state().invisible)
        return nullptr;
    for (int index = item->childCount() - 1; index >= 0; --index) {
        if (QAccessibleInterface* found = lastDialogIn(item->child(index)))
            return found;
    }
    return item->role() == QAccessible::Dialog ? item : nullptr;
}

QAccessibleInterface* ProgramUnderTest::find(const QString& name) const
{
    return findIn(QAccessible::queryAccessibleInterface(window()), name);
}

QAccessibleInterface* ProgramUnderTest::findOnTop(const QString& name) const
{
    QAccessibleInterface* dialog = lastDialogIn(QAccessible::queryAccessibleInterface(window()));
    QAccessibleInterface* found = findIn(dialog, name);
    return found ? found : find(name);
}

bool ProgramUnderTest::shows(const QString& name)
{
    return waitUntil([&] { return find(name) != nullptr; });
}

void ProgramUnderTest::openUserMenu()
{
    QVERIFY(shows(u"Your status"_s));
    auto* menu = window()->findChild<QQuickItem*>(u"userMenu"_s);
    QVERIFY(menu);
    menu->forceActiveFocus(Qt::TabFocusReason); // not by its name, which may be changing
    QTest::keyClick(window(), Qt::Key_Return);
}

void ProgramUnderTest::rest() const
{
    // Qt draws a frame only if something has changed.
    QSignalSpy frames(window(), &QQuickWindow::frameSwapped);
    waitUntil([&] {
        frames.clear();
        QTest::qWait(100);
        return frames.isEmpty();
    });
}

void ProgramUnderTest::press(const QString& name)
{
    QVERIFY2(shows(name), qPrintable(name));
    rest();
    QVERIFY2(shows(name), qPrintable(name)); // the page may have changed meanwhile
    if (!window()->geometry().contains(findOnTop(name)->rect())) { // the focus scrolls it into view
        qobject_cast<QQuickItem*>(findOnTop(name)->object())->forceActiveFocus(Qt::TabFocusReason);
        rest();
    }
    const QPoint centre = findOnTop(name)->rect().center();
    QTest::mouseClick(window(), Qt::LeftButton, {}, window()->mapFromGlobal(centre));
}

void ProgramUnderTest::tick(const QString& row)
{
    QVERIFY2(shows(row), qPrintable(row));
    rest();
    findOnTop(row)->actionInterface()->doAction(QAccessibleActionInterface::toggleAction());
}

void ProgramUnderTest::type(const QString& text)
{
    for (const QChar character : text)
        QTest::sendKeyEvent(QTest::Click, window(), Qt::Key_unknown, character, {});
}

void ProgramUnderTest::typeInto(const QString& field, const QString& text)
{
    QVERIFY2(shows(field), qPrintable(field));
    qobject_cast<QQuickItem*>(findOnTop(field)->object())->forceActiveFocus();
    type(text);
}
