#include <QProcess>
#include <QTemporaryDir>
#include <QTextStream>

#include <algorithm>
#include <chrono>

// Starts the program and one with an empty window in turn, and compares their medians.

struct Start {
    double firstFrame = 0; // in milliseconds
    double signInPage = 0;
    double megabytes = 0; // at rest
};

static Start start(const QString& program)
{
    using namespace std::chrono;
    const auto begin = duration_cast<microseconds>(steady_clock::now().time_since_epoch());
    QProcess process;
    process.setProcessChannelMode(QProcess::ForwardedErrorChannel);
    process.start(program, {});
    process.waitForFinished();
    const QList<QByteArray> numbers = process.readAllStandardOutput().trimmed().split(' ');
    if (numbers.size() != 3)
        qFatal("%s showed no frame", qPrintable(program));
    const auto since
        = [&](const QByteArray& time) { return double(time.toLongLong() - begin.count()) / 1000; };
    return {since(numbers[0]), since(numbers[1]), numbers[2].toDouble() / 1024};
}

static double median(std::vector<Start>& starts, double Start::* value)
{
    const auto middle = starts.begin() + static_cast<std::ptrdiff_t>(starts.size() / 2);
    std::ranges::nth_element(starts, middle, {}, value);
    return (*middle).*value;
}

static void compare(const QString& what, const QString& unit, double own, double empty)
{
    QTextStream(stdout) << what << ": " << QString::number(own, 'f', 0) << unit << ", empty window "
                        << QString::number(empty, 'f', 0) << unit << ", "
                        << QString::number(own / empty, 'f', 2) << " times as much\n";
}

int main()
{
    const QTemporaryDir home;
    for (const char* folder : {"HOME", "XDG_RUNTIME_DIR"})
        qputenv(folder, home.path().toLocal8Bit());

    std::vector<Start> own;
    std::vector<Start> empty;
    start(QStringLiteral(ORVO_MEASURED)); // the first one fills caches
    for (int round = 0; round < 9; ++round) {
        own.push_back(start(QStringLiteral(ORVO_MEASURED)));
        empty.push_back(start(QStringLiteral(EMPTY_WINDOW)));
    }
    const double emptyFrame = median(empty, &Start::firstFrame);
    compare(QStringLiteral("First frame"), QStringLiteral(" ms"), median(own, &Start::firstFrame),
        emptyFrame);
    static constexpr double startScreen = 1000; // which stays so long for everybody
    compare(QStringLiteral("Sign-in page, without the start screen's second"),
        QStringLiteral(" ms"), median(own, &Start::signInPage) - startScreen, emptyFrame);
    compare(QStringLiteral("Memory at rest"), QStringLiteral(" MB"), median(own, &Start::megabytes),
        median(empty, &Start::megabytes));
}
