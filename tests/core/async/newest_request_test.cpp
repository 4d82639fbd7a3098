#include "core/async/newest_request.h"

#include <QTest>

class NewestRequestTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void onlyTheNewestRequestCountsUntilItIsDropped()
    {
        auto requests = std::make_unique<NewestRequest>();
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

QTEST_GUILESS_MAIN(NewestRequestTest)
#include "newest_request_test.moc"
