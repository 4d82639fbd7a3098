#include "core/state/state_holder.h"

#include <QSignalSpy>
#include <QTest>

class Counter : public EffectStateHolder<int, QString> {
public:
    Counter()
        : EffectStateHolder(0, nullptr)
    {
    }
    using EffectStateHolder::change;
    using EffectStateHolder::emit;
    using EffectStateHolder::emitEffect;
    using EffectStateHolder::emitEffectIfOpen;
};

class StateHolderTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void publishesWhatIsNewUntilItIsClosed()
    {
        Counter counter;
        const QSignalSpy states(&counter, &Counter::stateChanged);
        const QSignalSpy effects(&counter, &Counter::effect);

        counter.emit(0); // the first state is published even when it is the initial one
        counter.emit(0);
        counter.change([](int& count) { ++count; });
        QCOMPARE(states.size(), 2);
        counter.emitEffect(QStringLiteral("open"));
        QCOMPARE(effects.value(0).value(0).toString(), QStringLiteral("open"));

        counter.close();
        counter.change([](int& count) { ++count; });
        counter.emitEffectIfOpen(QStringLiteral("late"));
        QVERIFY_THROWS_EXCEPTION(std::logic_error, counter.emit(5));
        QVERIFY_THROWS_EXCEPTION(std::logic_error, counter.emitEffect(QStringLiteral("late")));
        QCOMPARE(counter.state(), 1);
        QCOMPARE(states.size(), 2);
        QCOMPARE(effects.size(), 1);
    }
};

QTEST_GUILESS_MAIN(StateHolderTest)
#include "state_holder_test.moc"
