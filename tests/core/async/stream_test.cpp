#include "core/async/stream.h"

#include <QTest>

using List = std::vector<int>;

class StreamTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void valuesSetByAListenerArriveInOrder()
    {
        const ValuePublisher<List> stream{List{0}};
        std::vector<List> first;
        std::vector<List> second;
        std::vector<List> late;
        Subscription lateSubscription;
        const Subscription setting = stream.subscribe([&](const List& list) {
            if (list.size() == 2) {
                stream.set(List(1000, 3));
                lateSubscription
                    = stream.subscribe([&](const List& seen) { late.push_back(seen); });
                stream.set({4});
            }
            first.push_back(list); // `list` is the same after the nested calls of set()
        });
        const Subscription reading
            = stream.subscribe([&](const List& list) { second.push_back(list); });
        stream.set({1, 2});

        const std::vector<List> all{{0}, {1, 2}, List(1000, 3), {4}};
        QCOMPARE(first, all);
        QCOMPARE(second, all);
        QCOMPARE(late, (std::vector<List>{List(1000, 3), {4}}));
    }

    void aNewListenerMaySetTheValue()
    {
        const ValuePublisher<int> stream(1);
        List seen;
        const Subscription correcting = stream.subscribe([&](int value) {
            seen.push_back(value);
            stream.set(2);
        });
        QCOMPARE(seen, (List{1, 2}));
        QCOMPARE(stream.value(), 2);
    }

    void anExceptionOfAListenerDoesntAffectOthers()
    {
        static int failures = 0;
        const auto former = std::exchange(
            unhandledErrorHandler, [](std::exception_ptr, std::source_location) { ++failures; });
        const StreamPublisher<int> stream;
        List seen;
        const Subscription failing
            = stream.subscribe([](int) { throw std::runtime_error("disk full"); });
        const Subscription reading = stream.subscribe([&](int event) { seen.push_back(event); });
        stream.publish(1);
        stream.publish(2);
        unhandledErrorHandler = former;
        QCOMPARE(seen, (List{1, 2}));
        QCOMPARE(failures, 2);
    }

    void aListenerMayEndSubscriptionsAndTheStream()
    {
        auto stream = std::make_unique<StreamPublisher<int>>();
        List seen;
        Subscription own;
        Subscription others;
        own = stream->subscribe([&](int event) {
            stream->publish(event + 1);
            stream.reset();
            own = {};
            others = {};
            seen.push_back(event);
        });
        others = stream->subscribe([&](int event) { seen.push_back(-event); });
        const Subscription staying = stream->subscribe([&](int event) { seen.push_back(event); });
        stream->publish(1);
        QCOMPARE(seen, (List{1, 1, 2}));
    }
};

QTEST_GUILESS_MAIN(StreamTest)
#include "stream_test.moc"
