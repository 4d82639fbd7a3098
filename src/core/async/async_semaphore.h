#pragma once

#include "core/async/race.h"

#ifndef Q_MOC_RUN
#include <deque>
#endif

// Limits how many coroutines do something at the same time. Further coroutines wait for a slot.
class AsyncSemaphore {
public:
    enum class Next : std::uint8_t { first, last }; // which waiting coroutine gets a free slot

    explicit AsyncSemaphore(int count, Next next = Next::first)
        : m_state(std::make_shared<State>(count, next))
    {
    }

    // Waits for a slot, which is free again when the last copy of the result is destroyed.
    Task<std::shared_ptr<void>> take() { return wait(m_state); }

private:
    struct State {
        int free;
        Next next;
        std::deque<Promise<bool>> waiting = {};
        bool isAssigningSlots = false;
    };

    static Task<std::shared_ptr<void>> wait(std::shared_ptr<State> state)
    {
        if (state->free == 0) {
            auto& waiting = state->waiting;
            const Promise<bool> slot;
            waiting.insert(state->next == Next::first ? waiting.end() : waiting.begin(), slot);
            co_await slot;
        } else {
            --state->free;
        }
        co_return std::shared_ptr<void>(nullptr, [state](void*) { release(*state); });
    }

    // A coroutine may release its slot as soon as it gets it. The loop assigns the slots one by
    // one, without recursion.
    static void release(State& state)
    {
        ++state.free;
        if (std::exchange(state.isAssigningSlots, true))
            return;
        while (state.free > 0 && !state.waiting.empty()) {
            --state.free;
            const auto next = state.waiting.front();
            state.waiting.pop_front();
            next.completeOnce(true);
        }
        state.isAssigningSlots = false;
    }

    std::shared_ptr<State> m_state;
};
