#pragma once

#include "core/api/api_result.h"
#include "core/messaging/sign_in_credentials.h"
#include "core/platform/stores/preferences_store.h"

class CredentialsStore;

// What the user chose at the last sign-in, and the credentials that the choice keeps.
class SignInSettingsStore : public KeptAlive {
public:
    SignInSettingsStore(std::shared_ptr<PreferencesStore> preferences,
        std::shared_ptr<CredentialsStore> credentials)
        : m_preferences(std::move(preferences))
        , m_credentials(std::move(credentials))
    {
    }

    bool isRememberMe() const;
    bool isAutoSignIn() const;

    // False when the choice could not be stored.
    Task<bool> setRememberMe(bool isChosen);
    Task<bool> setAutoSignIn(bool isChosen);

    // Fails with a KeyStorageFailure, which tells nothing of whether there are some.
    Task<ApiResult<std::optional<SignInCredentials>>> readStoredCredentials();
    Task<> saveCredentials(SignInCredentials credentials);
    Task<> replaceStoredPassword(QString former, QString password);
    Task<> deleteStoredCredentials();

    // Whether they can be read without asking the user for the keyring's password.
    Task<bool> isKeyringOpen();
    Task<bool> isKeyringOpenAgain(); // see SecureKeyStore

private:
    std::shared_ptr<PreferencesStore> m_preferences;
    std::shared_ptr<CredentialsStore> m_credentials;
};
