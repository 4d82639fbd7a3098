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
    deliver(settled(m_autoSignIn()), this, [this](const ApiResult<bool>& result) {
        if (!std::exchange(m_isTrying, false) || result)
            return;
        if (result.error().as<ServerUnreached>())
            start();
        else
            Q_EMIT refused(result.error());
    });
}

void RepeatedSignIn::stop()
{
    m_nextTry = {};
    if (std::exchange(m_isTrying, false))
        std::ignore = m_autoSignIn.authentication->signOutClient();
}
