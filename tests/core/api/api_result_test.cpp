#include "core/api/settled.h"

#include <QRegularExpression>
#include <QTest>

using namespace Qt::StringLiterals;

class ApiResultTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void mapsEitherTheValueOrTheFailure()
    {
        const ApiResult<int> found = 7;
        const ApiResult<int> missing = HttpStatusFailure(404);
        const auto describe = [](int number) { return QString::number(number); };
        const auto replace = [](const ApiFailure&) { return NoReplyFailure(); };

        QCOMPARE(*found.mapValue(describe), QStringLiteral("7"));
        QCOMPARE(missing.mapValue(describe).error().error, missing.error().error);
        QCOMPARE(*found.mapFailure(replace), 7);
        QVERIFY(missing.mapFailure(replace).error().as<NoReplyFailure>());
        QCOMPARE(missing.error().as<HttpFailure>()->statusCode, 404);
        QVERIFY(!missing.error().as<HttpErrorBodyFailure>());
        QVERIFY(ApiResult<>().mapValue([] { return 1; }));
        QVERIFY(found.mapValue([](int) { }));
    }

    void failuresContainTheServicesErrorForTheLog()
    {
        QCOMPARE(HttpStatusFailure(500).what(), "QVApiErrorUnexpected(statusCode: 500)");
        QCOMPARE(HttpErrorBodyFailure(404, {.status = 5, .errorMsg = u"x"_s}).what(),
            "QVApiErrorSimple(statusCode: 404, status: 5, appStatus: null, message: x, "
            "invalidFields: null)");
    }

    void settledLogsWhyACallHasFailed()
    {
        const auto fail = [](bool isUnexpected) -> Task<ApiResult<>> {
            if (isUnexpected)
                throw std::runtime_error("no room");
            co_return HttpStatusFailure(500);
        };
        const auto finished = [](ApiResult<> result) -> Task<ApiResult<>> { co_return result; };
        const auto expect = [](const char* pattern) {
            QTest::ignoreMessage(QtCriticalMsg, QRegularExpression(QString::fromLatin1(pattern)));
        };
        expect("^Failed to rename group\\n.*statusCode: 500");
        std::ignore = settled(fail(false), "Failed to rename group");
        expect("^Failed to rename group\\n.*statusCode: 500");
        const ApiResult<> mapped
            = ApiResult<>(HttpStatusFailure(500)).mapFailure([](const ApiFailure&) {
                  return UnknownFailure();
              });
        std::ignore = settled(finished(mapped), "Failed to rename group");
        expect("^Failed to rename group\\n.*no room");
        std::ignore = settled(fail(true), "Failed to rename group");
    }
};

QTEST_GUILESS_MAIN(ApiResultTest)
#include "api_result_test.moc"
