#include "measured_start.h"

#include <QCoreApplication>
#include <QTemporaryDir>
#include <QTextStream>

// Alternately starts Orvo and a program with an empty window, and compares the medians.

static void compare(const QString& what, const QString& unit, double own, double empty)
{
    QTextStream(stdout) << what << ": " << QString::number(own, 'f', 0) << unit << ", empty window "
                        << QString::number(empty, 'f', 0) << unit << ", "
                        << QString::number(own / empty, 'f', 2) << " times as much\n";
}

int main(int argc, char* argv[])
{
    const QCoreApplication application(argc, argv);
    const QTemporaryDir home;
    for (const char* folder : {"HOME", "XDG_RUNTIME_DIR"})
        qputenv(folder, home.path().toLocal8Bit());

    std::vector<MeasuredStart> own;
    std::vector<MeasuredStart> empty;
    startMeasured(QStringLiteral(ORVO_MEASURED)); // fills the caches
    for (int round = 0; round < 9; ++round) {
        own.push_back(startMeasured(QStringLiteral(ORVO_MEASURED)));
        empty.push_back(startMeasured(QStringLiteral(EMPTY_WINDOW)));
    }
    const double emptyFrame = median(empty, &MeasuredStart::firstFrame);
    compare(QStringLiteral("First frame"), QStringLiteral(" ms"),
        median(own, &MeasuredStart::firstFrame), emptyFrame);
    static constexpr double startScreen = 1000; // always shown for this time
    compare(QStringLiteral("Sign-in page, without the start screen's second"),
        QStringLiteral(" ms"), median(own, &MeasuredStart::firstPage) - startScreen, emptyFrame);
    compare(QStringLiteral("Memory at rest"), QStringLiteral(" MB"),
        median(own, &MeasuredStart::megabytes), median(empty, &MeasuredStart::megabytes));
}
