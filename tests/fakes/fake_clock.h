/*
 * Gives tests a time that starts at a fixed moment and moves only on request. after() files an
 * action under its due time, advance() runs the due ones in order, and sleep() moves the time and
 * the timers together. The map holds weak pointers: the Subscription owns the action, so dropping
 * it cancels the timer.
 */
#pragma once

#include "core/async/clock.h"

#include <map>

// A clock that only advances when a test calls advance() or sleep().
class FakeClock : public Clock {
public:
    QDateTime now() const override { return m_now; }

    [[nodiscard]] Subscription after(
        std::chrono::milliseconds delay, std::function<void()> action) override
    {
        const auto timer = std::make_shared<std::function<void()>>(std::move(action));
        m_timers.emplace(m_now.addMSecs(delay.count()), timer);
        return Subscription(timer);
    }

    void advance(std::chrono::milliseconds duration)
    {
        const QDateTime end = m_now.addMSecs(duration.count());
        // Looks at the first timer anew each round, since an action may add or cancel others. A
        // timer of 200 ms that renews itself runs at 200 and 400 ms within advance(500 ms).
        while (!m_timers.empty() && m_timers.begin()->first <= end) {
            const auto [due, weak] = *m_timers.begin();
            m_timers.erase(m_timers.begin());
            // During the action, now() is the moment at which it was due, not the end of the
            // period.
            m_now = due;
            if (const auto timer = weak.lock())
                (*timer)();
        }
        m_now = end;
    }

    // Advances the time but not the timers, like a sleeping computer.
    void sleep(std::chrono::milliseconds duration)
    {
        m_now = m_now.addMSecs(duration.count());
        // Each timer keeps its remaining time: one that was due in 200 ms is still due in 200 ms
        // after an hour of sleep.
        for (auto timers = std::exchange(m_timers, {}); auto& [due, timer] : timers)
            m_timers.emplace(due.addMSecs(duration.count()), std::move(timer));
    }

private:
    QDateTime m_now = QDateTime(QDate(2026, 3, 2), QTime(9, 0));
    std::multimap<QDateTime, std::weak_ptr<std::function<void()>>> m_timers;
};
