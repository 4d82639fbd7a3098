#pragma once

#include "core/platform/stores/preferences_store.h"
#include "core/platform/stores/secure_key_store.h"
#include "feature/authentication/domain/stored_user_status.h"

// The signed-in user's data on this computer, apart from the credentials and the database.
class UserSessionStore : public KeptAlive {
public:
    UserSessionStore(
        std::shared_ptr<PreferencesStore> preferences, std::shared_ptr<SecureKeyStore> secrets)
        : m_preferences(std::move(preferences))
        , m_secrets(std::move(secrets))
    {
    }

    Task<> clearUserData();
    Task<bool> storeUserStatus(StoredUserStatus status);

private:
    std::shared_ptr<PreferencesStore> m_preferences;
    std::shared_ptr<SecureKeyStore> m_secrets;
};
