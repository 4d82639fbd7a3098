#pragma once

#include "core/async/race.h"

#ifndef Q_MOC_RUN
#include <map>
#endif

// Sends one request for all callers that use the same key while it is pending. The result isn't
// stored: a later call sends a new request.
template <class Key, class Result>
class SharedRequests {
public:
    // Returns the result of the pending request for this key. If there is none, `begin` starts it.
    template <std::invocable Begin>
    Task<Result> ask(Key key, Begin begin)
    {
        return join(m_running, std::move(key), std::move(begin));
    }

private:
    using Running = std::map<Key, Promise<Result>>;

    template <class Begin>
    static Task<Result> join(std::shared_ptr<Running> running, Key key, Begin begin)
    {
        if (const auto same = running->find(key); same != running->end())
            co_return co_await Promise(same->second);
        const Promise<Result> answer;
        running->emplace(key, answer);
        try {
            Result result = co_await begin();
            running->erase(key);
            answer.completeOnce(std::move(result));
        } catch (...) {
            running->erase(key);
            answer.completeErrorOnce(std::current_exception());
        }
        co_return co_await answer;
    }

    std::shared_ptr<Running> m_running = std::make_shared<Running>();
};
