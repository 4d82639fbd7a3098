/*
 * Declares a user session store that holds a preferences store and a secure key store, both with
 * shared ownership, so that they live at least as long as this object.
 */
#pragma once

#include "core/platform/stores/preferences_store.h"
#include "core/platform/stores/secure_key_store.h"
#include "feature/authentication/domain/user_session_store.h"

class StoredUserSession : public UserSessionStore {
public:
    StoredUserSession(
        std::shared_ptr<PreferencesStore> preferences, std::shared_ptr<SecureKeyStore> secrets)
        : m_preferences(std::move(preferences))
        , m_secrets(std::move(secrets))
    {
    }

    Task<> clearUserData() override;
    Task<bool> storeUserStatus(StoredUserStatus status) override;

private:
    std::shared_ptr<PreferencesStore> m_preferences;
    std::shared_ptr<SecureKeyStore> m_secrets;
};
