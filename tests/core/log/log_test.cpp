#include "core/log/log.h"

#include <QTemporaryFile>
#include <QTest>

#include <unistd.h>

using namespace Qt::StringLiterals;

namespace {

struct DraftStore {
    static void save()
    {
        logWarning(u"No room"_s);
        const auto retry = [](const auto& error) { logError(u"Failed"_s, error); };
        retry(std::runtime_error("disk full"));
    }
};

} // namespace

class LogTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void anEntryContainsItsTimeLevelAndFunction()
    {
        QTemporaryFile console;
        QVERIFY(console.open());
        const int former = dup(STDERR_FILENO);
        dup2(console.handle(), STDERR_FILENO);
        initLogging();
        DraftStore::save();
        {
            const LogPause pause;
            DraftStore::save();
        }
        qInstallMessageHandler(nullptr);
        dup2(former, STDERR_FILENO);
        close(former);

        console.seek(0);
        const QString entries = QString::fromUtf8(console.readAll());
        static const QRegularExpression expected(
            u"^\\d{4}-\\d\\d-\\d\\d \\d\\d:\\d\\d:\\d\\d\\.\\d{3}\tW\tDraftStore::save:\t "
            "No room\n"
            "[^\t]+\tE\tDraftStore::save:\t Failed\n"
            "std::runtime_error: disk full\n$"_s);
        QVERIFY2(expected.match(entries).hasMatch(), qPrintable(entries));
    }
};

QTEST_GUILESS_MAIN(LogTest)
#include "log_test.moc"
