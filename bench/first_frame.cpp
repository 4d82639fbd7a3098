#include <QFile>
#include <QGuiApplication>
#include <QQuickItem>
#include <QQuickWindow>
#include <QTimer>

#include <algorithm>
#include <chrono>
#include <cstdio>

using namespace std::chrono_literals;

// Link this file into a program to measure its start. It prints the times of the first frame and of
// the first page (0 if there is none) in microseconds of the steady clock, and the memory of the
// idle program in kilobytes. Then it ends the program.

static long residentKilobytes()
{
    QFile status(QStringLiteral("/proc/self/status"));
    if (!status.open(QFile::ReadOnly))
        return 0;
    const QByteArray text = status.readAll();
    return text.mid(text.indexOf("VmRSS:") + 6).trimmed().split(' ').first().toLong();
}

static long long now()
{
    using namespace std::chrono;
    return duration_cast<microseconds>(steady_clock::now().time_since_epoch()).count();
}

// Whether the sign-in page is shown or, if the user is signed in, the conversation list. A page
// that is still fading in doesn't count.
static bool showsFirstPage(const QQuickItem* item)
{
    const QByteArray type = item->metaObject()->className();
    return item->isVisible() && item->opacity() == 1 && item->scale() == 1
        && (type.startsWith("SignInPage") || type.startsWith("ConversationTile")
            || std::ranges::any_of(item->childItems(), showsFirstPage));
}

class FirstFrame : public QObject {
public:
    explicit FirstFrame(QCoreApplication* application)
        : QObject(application)
    {
        application->installEventFilter(this);
        m_rest.setSingleShot(true);
        connect(&m_rest, &QTimer::timeout, this, [this] {
            std::printf("%lld %lld %ld\n", m_firstFrame, m_firstPage, residentKilobytes());
            QCoreApplication::quit();
        });
    }

    bool eventFilter(QObject* receiver, QEvent* event) override
    {
        const auto* window = qobject_cast<QQuickWindow*>(receiver);
        if (window && event->type() == QEvent::Expose) {
            qApp->removeEventFilter(this);
            connect(window, &QQuickWindow::frameSwapped, this, [=, this] { see(window); });
        }
        return false;
    }

private:
    void see(const QQuickWindow* window)
    {
        if (m_firstPage)
            return;
        if (showsFirstPage(window->contentItem()))
            m_firstPage = now();
        if (!m_firstFrame)
            m_firstFrame = now();
        if (m_firstPage || !m_rest.isActive())
            m_rest.start(7s);
    }

    long long m_firstFrame = 0;
    long long m_firstPage = 0;
    QTimer m_rest;
};

static void watchFirstFrame()
{
    new FirstFrame(qApp);
}
Q_COREAPP_STARTUP_FUNCTION(watchFirstFrame)
