#include "core/async/clock.h"

#include <QTimer>

QDateTime SystemClock::now() const
{
    return QDateTime::currentDateTime();
}

Subscription SystemClock::after(std::chrono::milliseconds delay, std::function<void()> action)
{
    // The action may end its own subscription, so the timer outlives the call.
    const std::shared_ptr<QTimer> timer(new QTimer, [](QTimer* ended) {
        ended->stop();
        ended->deleteLater();
    });
    timer->setSingleShot(true);
    QObject::connect(timer.get(), &QTimer::timeout, timer.get(), std::move(action));
    timer->start(delay);
    return Subscription(timer);
}
