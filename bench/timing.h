#pragma once

#include <QElapsedTimer>
#include <QTextStream>

#include <ctime>

// Processor time that this thread has used so far.
inline double workedMilliseconds()
{
    timespec worked{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &worked);
    return double(worked.tv_sec) * 1e3 + double(worked.tv_nsec) / 1e6;
}

inline double elapsedMilliseconds(const auto& work)
{
    QElapsedTimer timer;
    timer.start();
    work();
    return static_cast<double>(timer.nsecsElapsed()) / 1e6;
}

inline void print(const QString& what, double milliseconds)
{
    QTextStream(stdout) << what << ": " << QString::number(milliseconds, 'f', 1) << " ms\n";
}
