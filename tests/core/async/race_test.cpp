#include "core/async/race.h"
#include "fakes/fake_clock.h"

#include <QTest>

using namespace std::chrono_literals;

class RaceTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void theFirstResultDecides()
    {
        const auto clock = std::make_shared<FakeClock>();
        const StreamPublisher<int> replies;
        std::vector<int> results;

        const auto race = [&]() -> Task<> {
            results.push_back(co_await raceFirst<int>({[=](Promise<int> first) {
                                                           return replies.subscribe(
                                                               [first](int reply) {
                                                                   first.completeOnce(reply);
                                                               });
                                                       },
                raceTimeout<int>(clock, 5s, [](Promise<int> first) { first.completeOnce(-1); })}));
        };

        const Task<> answered = race();
        clock->advance(4999ms);
        QVERIFY(results.empty());
        replies.publish(7);
        replies.publish(8);
        clock->advance(1min);
        QCOMPARE(results, std::vector<int>{7});

        const Task<> silent = race();
        clock->advance(5s);
        replies.publish(9);
        QCOMPARE(results, (std::vector<int>{7, -1}));
    }
};

QTEST_GUILESS_MAIN(RaceTest)
#include "race_test.moc"
