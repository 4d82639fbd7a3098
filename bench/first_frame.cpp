#include <QFile>
#include <QGuiApplication>
#include <QQuickItem>
#include <QQuickWindow>
#include <QTimer>

#include <algorithm>
#include <chrono>
#include <cstdio>

using namespace std::chrono_literals;

// Linked into a program, this prints when its first frame was shown and when its sign-in page was,
// if it has one, in microseconds of the machine's clock, and the kilobytes that it rests at. Then
// it ends the program.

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

static bool showsSignInPage(const QQuickItem* item)
{
    return item->isVisible()
        && (QByteArray(item->metaObject()->className()).startsWith("SignInPage")
            || std::ranges::any_of(item->childItems(), showsSignInPage));
}

class FirstFrame : public QObject {
public:
    explicit FirstFrame(QCoreApplication* application)
        : QObject(application)
    {
        application->installEventFilter(this);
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
        if (m_signInPage)
            return;
        if (showsSignInPage(window->contentItem()))
            m_signInPage = now();
        if (m_firstFrame)
            return;
        m_firstFrame = now();
        QTimer::singleShot(3s, this, [this] {
            std::printf("%lld %lld %ld\n", m_firstFrame, m_signInPage, residentKilobytes());
            QCoreApplication::quit();
        });
    }

    long long m_firstFrame = 0;
    long long m_signInPage = 0;
};

static void watchFirstFrame()
{
    new FirstFrame(qApp);
}
Q_COREAPP_STARTUP_FUNCTION(watchFirstFrame)
