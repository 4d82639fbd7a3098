#include "feature/authentication/infrastructure/announced_sign_out.h"

#include "feature/authentication/infrastructure/qv_authentication_service.h"

Task<> AnnouncedSignOut::signOut(ApiFailure reason)
{
    m_announced->reason = signInFailure(reason);
    co_await m_signOut();
}
