/*
 * Keeps the sign-in settings on top of two shared stores. The three credentials calls go straight
 * to the credentials store and hand its task back as it is, so its results and failures reach the
 * caller unchanged. Both stores live at least as long as this object, because it shares their
 * ownership.
 */
#pragma once

#include "core/platform/stores/preferences_store.h"
#include "feature/authentication/domain/sign_in_settings_store.h"
#include "feature/authentication/infrastructure/credentials_store.h"

class StoredSignInSettings : public SignInSettingsStore {
public:
    StoredSignInSettings(std::shared_ptr<PreferencesStore> preferences,
        std::shared_ptr<CredentialsStore> credentials)
        : m_preferences(std::move(preferences))
        , m_credentials(std::move(credentials))
    {
    }

    bool isRememberMe() const override;
    bool isAutoSignIn() const override;
    Task<bool> setRememberMe(bool isChosen) override;
    Task<bool> setAutoSignIn(bool isChosen) override;

    Task<std::optional<SignInCredentials>> readStoredCredentials() override
    {
        return m_credentials->readCredentials();
    }
    /* The credentials are taken by value and moved on, so a caller that needs them afterwards must
       keep its own copy. */
    Task<> saveCredentials(SignInCredentials credentials) override
    {
        return m_credentials->writeCredentials(std::move(credentials));
    }
    Task<> deleteStoredCredentials() override { return m_credentials->deleteCredentials(); }

private:
    std::shared_ptr<PreferencesStore> m_preferences;
    std::shared_ptr<CredentialsStore> m_credentials;
};
