/*
 * Writes the user's status as JSON to the preferences, and clears it together with the avatar, the
 * profile and a stored password.
 */
#include "feature/authentication/domain/user_session_store.h"

#include "core/log/log.h"

using namespace Qt::StringLiterals;

static const QString userStatusKey = u"user_status"_s;

Task<> UserSessionStore::clearUserData()
{
    for (const QString& key : {userStatusKey, u"user_avatar"_s, u"user_avatar_version"_s,
             u"user_profile"_s, u"user_profile_version"_s}) {
        // A key that can't be removed is logged and the loop goes on, so one failure doesn't keep
        // the remaining data in place.
        if (!co_await m_preferences->removeForGood(key))
            logError(u"%1 could not be removed"_s.arg(key));
    }
    if (!co_await m_secrets->remove(u"new_user_password"_s))
        logError(u"The new user's password could not be removed"_s);
}

Task<bool> UserSessionStore::storeUserStatus(StoredUserStatus status)
{
    return m_preferences->write(userStatusKey, storedUserStatusToJson(status));
}
