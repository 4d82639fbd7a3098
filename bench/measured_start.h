#pragma once

#include <QEventLoop>
#include <QProcess>

#include <algorithm>
#include <chrono>
#include <vector>

// The measurements of first_frame.cpp, which is linked into the measured program. Times are in
// milliseconds since the program was started.
struct MeasuredStart {
    double firstFrame = 0;
    double firstPage = 0;
    double megabytes = 0; // of the idle program
};

inline MeasuredStart startMeasured(const QString& program)
{
    using namespace std::chrono;
    const auto begin = duration_cast<microseconds>(steady_clock::now().time_since_epoch());
    QProcess process;
    process.setProcessChannelMode(QProcess::ForwardedErrorChannel);
    QEventLoop events;
    QObject::connect(&process, &QProcess::finished, &events, [&] { events.quit(); });
    process.start(program, {});
    events.exec();
    const QList<QByteArray> numbers = process.readAllStandardOutput().trimmed().split(' ');
    if (numbers.size() != 3)
        qFatal("%s showed no frame", qPrintable(program));
    const auto since
        = [&](const QByteArray& time) { return double(time.toLongLong() - begin.count()) / 1000; };
    return {since(numbers[0]), since(numbers[1]), numbers[2].toDouble() / 1024};
}

inline double median(std::vector<MeasuredStart>& starts, double MeasuredStart::* value)
{
    const auto middle = starts.begin() + static_cast<std::ptrdiff_t>(starts.size() / 2);
    std::ranges::nth_element(starts, middle, {}, value);
    return (*middle).*value;
}
