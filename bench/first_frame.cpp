#include <QFile>
#include <QGuiApplication>
#include <QQuickWindow>
#include <QTimer>

#include <chrono>
#include <cstdio>

// Linked into a program, this prints when its first frame was shown, in microseconds of the
// machine's clock, and the kilobytes that it rests at. Then it ends the program.

static long residentKilobytes()
{
    QFile status(QStringLiteral("/proc/self/status"));
    if (!status.open(QFile::ReadOnly))
        return 0;
    const QByteArray text = status.readAll();
    return text.mid(text.indexOf("VmRSS:") + 6).trimmed().split(' ').first().toLong();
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
            connect(window, &QQuickWindow::frameSwapped, this, &FirstFrame::finish,
                Qt::SingleShotConnection);
        }
        return false;
    }

private:
    void finish()
    {
        using namespace std::chrono;
        const auto now = duration_cast<microseconds>(steady_clock::now().time_since_epoch());
        QTimer::singleShot(2s, this, [now] {
            std::printf("%lld %ld\n", static_cast<long long>(now.count()), residentKilobytes());
            QCoreApplication::quit();
        });
    }
};

static void watchFirstFrame()
{
    new FirstFrame(qApp);
}
Q_COREAPP_STARTUP_FUNCTION(watchFirstFrame)
