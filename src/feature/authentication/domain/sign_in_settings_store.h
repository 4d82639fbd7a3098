#pragma once

#include "core/api/api_result.h"
#include "core/messaging/sign_in_credentials.h"
#include "core/platform/stores/preferences_store.h"

class CredentialsStore;

// The choices of the last sign-in, and the remembered credentials.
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

    // Return false if the choice couldn't be stored.
    Task<bool> setRememberMe(bool isChosen);
    Task<bool> setAutoSignIn(bool isChosen);

    // A KeyStorageFailure doesn't mean that there are no stored credentials.
    Task<ApiResult<std::optional<SignInCredentials>>> readStoredCredentials();
    Task<> saveCredentials(SignInCredentials credentials);
    Task<> replaceStoredPassword(QString former, QString password);
    Task<> deleteStoredCredentials();

    // Whether the credentials can be read without asking the user for the keyring's password.
    Task<bool> isKeyringOpen();
    Task<bool> retryKeyring(); // see SecureKeyStore

private:
    std::shared_ptr<PreferencesStore> m_preferences;
    std::shared_ptr<CredentialsStore> m_credentials;
};
