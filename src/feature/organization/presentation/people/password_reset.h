/*
 * Sends password resets and publishes when the next one may start. The pause and the request run
 * side by side, and isReady turns true again only when both are over.
 */
#pragma once

#include "core/api/settled.h"
#include "core/async/race.h"
#include "feature/organization/domain/organization_edits.h"

// Sends new passwords: one at a time, and at most one every five seconds.
class PasswordReset : public KeptAlive {
    // Declared before isReady, which is initialized from it, as members are initialized in the
    // order of their declaration.
    ValuePublisher<bool> m_isReady{true};

public:
    PasswordReset(std::shared_ptr<OrganizationEdits> edits, std::shared_ptr<Clock> clock)
        : m_edits(std::move(edits))
        , m_clock(std::move(clock))
    {
    }

    const ValueStream<bool> isReady = m_isReady;

    Task<ApiResult<>> send(qint64 personId)
    {
        m_isReady.set(false);
        // Started before the request, so the five seconds include it: an answer after two seconds
        // leaves three to wait, and one after seven leaves none.
        Task<> pause = waitFor(m_clock, std::chrono::seconds(5));
        const ApiResult<> sent = co_await settled(m_edits->resetPersonPassword(personId),
            "Failed to reset users password by organization admin");
        // Not awaited, so the caller gets the result at once while the rest of the pause runs on.
        std::ignore = setReadyAfter(std::move(pause));
        co_return sent;
    }

private:
    Task<> setReadyAfter(Task<> pause)
    {
        co_await pause;
        m_isReady.set(true);
    }

    std::shared_ptr<OrganizationEdits> m_edits;
    std::shared_ptr<Clock> m_clock;
};
