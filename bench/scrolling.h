#pragma once

#include "timing.h"

#include <QFile>
#include <QGuiApplication>
#include <QQuickItem>

#include <algorithm>
#include <vector>

// Measures how long the window's thread was busy.
class TimedApplication : public QGuiApplication {
public:
    using QGuiApplication::QGuiApplication;

    bool notify(QObject* receiver, QEvent* event) override
    {
        if (m_isBusy)
            return QGuiApplication::notify(receiver, event);
        m_isBusy = true;
        const double before = workedMilliseconds();
        const bool isHandled = QGuiApplication::notify(receiver, event);
        m_busy += workedMilliseconds() - before;
        m_isBusy = false;
        return isHandled;
    }

    double takeBusyMilliseconds() { return std::exchange(m_busy, 0); }

private:
    double m_busy = 0;
    bool m_isBusy = false;
};

inline qint64 usedMegabytes()
{
    QFile file(QStringLiteral("/proc/self/statm"));
    return file.open(QFile::ReadOnly) ? file.readAll().split(' ')[1].toLongLong() * 4 / 1024 : 0;
}

// Scrolls a list up and prints how long the frames take.
inline void scroll(
    TimedApplication& application, QQuickItem* list, const QString& what, qreal wholeDistance)
{
    const qint64 usedBefore = usedMegabytes();
    std::vector<double> frames;
    const auto contentY = [&] { return list->property("contentY").toReal(); };
    const auto count = [&] { return list->property("count").toInt(); };
    qreal distance = 0;
    int framesAtTop = 0;
    while (distance < wholeDistance && framesAtTop < 100 && count() > 0) {
        const qreal before = contentY();
        application.takeBusyMilliseconds();
        QElapsedTimer timer;
        timer.start();
        const double worked = workedMilliseconds();
        QMetaObject::invokeMethod(list, "scrollBy", Q_ARG(qreal, -240));
        const double scrolled = workedMilliseconds() - worked;
        distance += before - contentY();
        framesAtTop = before == contentY() ? framesAtTop + 1 : 0;
        while (timer.elapsed() < 16)
            QCoreApplication::processEvents(QEventLoop::AllEvents, 2);
        frames.push_back(scrolled + application.takeBusyMilliseconds());
    }
    std::ranges::sort(frames);
    print(what + QStringLiteral(", a frame"), frames[frames.size() / 2]);
    print(what + QStringLiteral(", 99 of 100 frames within"), frames[frames.size() * 99 / 100]);
    print(
        what + QStringLiteral(", the slowest of ") + QString::number(frames.size()), frames.back());
    QTextStream(stdout) << what << ", memory: " << usedBefore << " MB before, " << usedMegabytes()
                        << " MB after\n";
}
