#include "feature/authentication/infrastructure/announced_sign_out.h"

#include "feature/authentication/domain/sign_in_error.h"

// Whether the server may accept the same password later.
static bool mayEnd(const ApiFailure& refusal)
{
    const auto* known = refusal.as<SignInError>();
    const bool isBlocked = known
        && (known->kind == SignInError::AccountBlockedError
            || known->kind == SignInError::PartnerAccountBlockedError);
    return isBlocked || refusal.as<SessionStartException>();
}

Task<> AnnouncedSignOut::signOut(ApiFailure reason)
{
    m_announced->reason = unattendedFailure(reason);
    if (mayEnd(*m_announced->reason)) // the credentials stay, as after a failure at the start
        co_await m_signOut.authentication->signOutClient();
    else
        co_await m_signOut();
}
