#pragma once

#include "core/async/clock.h"
#include "core/async/task.h"

#include <vector>

// A result that is set later, and only once. Copies share it.
template <class T>
class Promise {
public:
    void completeOnce(T value) const
    {
        complete([&](State& state) { state.value.emplace(std::move(value)); });
    }

    void completeErrorOnce(std::exception_ptr error) const
    {
        complete([&](State& state) { state.error = std::move(error); });
    }

    bool isCompleted() const { return m_state->completed; }

    // Whether both are copies of the same promise.
    bool operator==(const Promise&) const = default;

    bool await_ready() const { return isCompleted(); }
    void await_suspend(std::coroutine_handle<> waiter) const { m_state->waiters.push_back(waiter); }
    T await_resume() const
    {
        if (m_state->error)
            std::rethrow_exception(m_state->error);
        return *m_state->value;
    }

private:
    struct State {
        bool completed = false;
        std::optional<T> value;
        std::exception_ptr error;
        std::vector<std::coroutine_handle<>> waiters;
    };

    template <class Set>
    void complete(Set set) const
    {
        if (m_state->completed)
            return;
        const auto state = m_state; // a waiter may destroy the last copy of this promise
        state->completed = true;
        set(*state);
        for (const auto waiter : std::exchange(state->waiters, {}))
            waiter.resume();
    }

    std::shared_ptr<State> m_state = std::make_shared<State>();
};

// Subscribes to an event that may complete the promise.
template <class T>
using RaceSource = std::function<Subscription(Promise<T>)>;

// Returns the first result of several sources and unsubscribes from all of them.
template <class T>
Task<T> raceFirst(std::vector<RaceSource<T>> sources)
{
    const Promise<T> promise;
    std::vector<Subscription> listeners;
    listeners.reserve(sources.size());
    for (const auto& source : sources)
        listeners.push_back(source(promise));
    co_return co_await promise;
}

// Returns a source that calls `onTimeout` if the race takes longer than `duration`.
template <class T>
RaceSource<T> raceTimeout(std::shared_ptr<Clock> clock, std::chrono::milliseconds duration,
    std::function<void(Promise<T>)> onTimeout)
{
    return [=](Promise<T> promise) { return clock->after(duration, [=] { onTimeout(promise); }); };
}

inline Task<> waitFor(std::shared_ptr<Clock> clock, std::chrono::milliseconds duration)
{
    const Promise<bool> passed;
    const Subscription timer = clock->after(duration, [passed] { passed.completeOnce(true); });
    co_await passed;
}
