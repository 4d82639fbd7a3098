#include "feature/authentication/infrastructure/announced_sign_out.h"

#include "feature/authentication/domain/sign_in_error.h"

Task<> AnnouncedSignOut::signOut(ApiFailure reason)
{
    m_announced->reason = unattendedFailure(reason);
    co_await m_signOut();
}
