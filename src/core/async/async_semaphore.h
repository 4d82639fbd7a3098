#pragma once

#include "core/async/race.h"

#ifndef Q_MOC_RUN
#include <deque>
#endif

// Lets only so many go on at once. The others wait for their turn.
class AsyncSemaphore {
public:
    enum class Next : std::uint8_t { first, last }; // of those who wait

    explicit AsyncSemaphore(int count, Next next = Next::first)
        : m_state(std::make_shared<State>(count, next))
    {
    }

    // A place, until its last copy is dropped.
    Task<std::shared_ptr<void>> take() { return wait(m_state); }

private:
    struct State {
        int free;
        Next next;
        std::deque<Promise<bool>> waiting = {};
        bool isGivingTurns = false;
    };

    static Task<std::shared_ptr<void>> wait(std::shared_ptr<State> state)
    {
        if (state->free == 0) {
            auto& waiting = state->waiting;
            const Promise<bool> turn;
            waiting.insert(state->next == Next::first ? waiting.end() : waiting.begin(), turn);
            co_await turn;
        } else {
            --state->free;
        }
        co_return std::shared_ptr<void>(nullptr, [state](void*) { leave(*state); });
    }

    // Many may leave as soon as it is their turn: one after the other, not each within the last.
    static void leave(State& state)
    {
        ++state.free;
        if (std::exchange(state.isGivingTurns, true))
            return;
        while (state.free > 0 && !state.waiting.empty()) {
            --state.free;
            const auto next = state.waiting.front();
            state.waiting.pop_front();
            next.completeOnce(true);
        }
        state.isGivingTurns = false;
    }

    std::shared_ptr<State> m_state;
};
