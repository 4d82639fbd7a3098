#pragma once

#include "core/async/clock.h"
#include "core/state/state_holder.h"

#include <QtQml/qqmlregistration.h>

// Hours, minutes and seconds, as in "01:02:05".
QString formatCallDuration(qint64 seconds);

// The duration of a call, updated every second.
class CallTimerCubit : public StateHolder<QString> {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(QString state READ state NOTIFY stateChanged)

public:
    explicit CallTimerCubit(QObject* parent = nullptr);

    // `start` is in the server's time.
    Q_INVOKABLE void startCallClock(const QDateTime& start);

private:
    void tick();

    std::shared_ptr<Clock> m_clock;
    QDateTime m_start;
    Subscription m_nextTick;
};
