#include "core/async/newest_answer.h"

#include <QTest>

class NewestAnswerTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void onlyTheNewestRequestCountsUntilItIsDropped()
    {
        auto requests = std::make_unique<NewestAnswer>();
        const auto isFirst = requests->begin();
        QVERIFY(isFirst());
        const auto isSecond = requests->begin();
        QVERIFY(!isFirst());
        QVERIFY(isSecond());
        requests->drop();
        QVERIFY(!isSecond());

        const auto isLast = requests->begin();
        requests.reset();
        QVERIFY(!isLast());
    }
};

QTEST_GUILESS_MAIN(NewestAnswerTest)
#include "newest_answer_test.moc"
