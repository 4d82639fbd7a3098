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
};

class StateHolderTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void publishesNewStatesAndEffects()
    {
        Counter counter;
        const QSignalSpy states(&counter, &Counter::stateChanged);
        const QSignalSpy effects(&counter, &Counter::effect);

        counter.emit(0); // the first state is published even if it equals the initial one
        counter.emit(0);
        counter.change([](int& count) { ++count; });
        QCOMPARE(counter.state(), 1);
        QCOMPARE(states.size(), 2);
        counter.emitEffect(QStringLiteral("open"));
        QCOMPARE(effects.value(0).value(0).toString(), QStringLiteral("open"));
    }
};

QTEST_GUILESS_MAIN(StateHolderTest)
#include "state_holder_test.moc"
