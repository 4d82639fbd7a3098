#pragma once

#include "program/program_under_test.h"

#include <QElapsedTimer>
#include <QFile>
#include <QTest>
#include <QTimer>

// Helpers that measure the whole program under load.

// Peak memory since the program's start, in MB.
inline qint64 peakMemory()
{
    QFile status(QStringLiteral("/proc/self/status"));
    if (!status.open(QFile::ReadOnly))
        return 0;
    const QByteArray text = status.readAll();
    return text.mid(text.indexOf("VmHWM:") + 6, 12).trimmed().split(' ').first().toLongLong()
        / 1024;
}

// Measures the longest delay of events in the window's thread, in milliseconds.
class WindowWait {
public:
    WindowWait()
    {
        QObject::connect(&m_timer, &QTimer::timeout, &m_timer,
            [this] { m_longest = std::max(m_longest, m_sinceLast.restart()); });
        m_timer.start(5);
        m_sinceLast.start();
    }

    qint64 longest() const { return m_longest; }

private:
    QTimer m_timer;
    QElapsedTimer m_sinceLast;
    qint64 m_longest = 0;
};

inline void signIn(ProgramUnderTest& program)
{
    program.shows(QStringLiteral("QV Number / Email"));
    program.type(QStringLiteral("12345"));
    QTest::keyClick(program.window(), Qt::Key_Tab);
    program.type(QStringLiteral("orvo"));
    QTest::keyClick(program.window(), Qt::Key_Return);
}
