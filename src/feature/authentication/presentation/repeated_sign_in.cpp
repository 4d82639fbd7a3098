/*
 * Repeats one cycle: wait ten seconds, retry the keyring, then sign in. A closed keyring or a
 * temporary failure starts the wait again, a success ends it, and another failure is emitted as
 * `refused`. `m_isTrying` marks a running attempt, and both callbacks check it before they act.
 */
#include "feature/authentication/presentation/repeated_sign_in.h"

#include "core/api/settled.h"
#include "core/di/service_container.h"

using namespace std::chrono_literals;

RepeatedSignIn::RepeatedSignIn(QObject* parent)
    : QObject(parent)
    , m_autoSignIn(services().build<AutoSignInUseCase>())
    , m_clock(services().resolve<Clock>())
{
}

void RepeatedSignIn::start()
{
    m_nextTry = m_clock->after(10s, [this] { tryAgain(); });
}

void RepeatedSignIn::tryAgain()
{
    m_isTrying = true;
    deliver(m_autoSignIn.settings->retryKeyring(), this, [this](bool isOpen) {
        if (!m_isTrying)
            return;
        if (isOpen)
            return signIn();
        m_isTrying = false;
        start();
    });
}

void RepeatedSignIn::signIn()
{
    deliver(settled(m_autoSignIn()), this, [this](const ApiResult<bool>& result) {
        if (!std::exchange(m_isTrying, false) || result)
            return;
        if (isTemporary(result.error()))
            start();
        else
            Q_EMIT refused(unattendedFailure(result.error()));
    });
}

void RepeatedSignIn::stop()
{
    m_nextTry = {};
    // Signs out only if an attempt was running. The flag is cleared first, so the callback of that
    // attempt returns early.
    if (std::exchange(m_isTrying, false))
        std::ignore = m_autoSignIn.authentication->signOutClient();
}
