#include "feature/authentication/domain/sign_in_settings_store.h"

#include "feature/authentication/infrastructure/credentials_store.h"

using namespace Qt::StringLiterals;

static const QString rememberMeKey = u"qv_remember_me"_s;
static const QString autoSignInKey = u"qv_auto_sign_in"_s;

bool SignInSettingsStore::isRememberMe() const
{
    return m_preferences->value(rememberMeKey).toBool();
}

bool SignInSettingsStore::isAutoSignIn() const
{
    return m_preferences->value(autoSignInKey).toBool();
}

Task<bool> SignInSettingsStore::setRememberMe(bool isChosen)
{
    return m_preferences->write(rememberMeKey, isChosen);
}

Task<bool> SignInSettingsStore::setAutoSignIn(bool isChosen)
{
    return m_preferences->write(autoSignInKey, isChosen);
}

Task<std::optional<SignInCredentials>> SignInSettingsStore::readStoredCredentials()
{
    return m_credentials->readCredentials();
}

Task<> SignInSettingsStore::saveCredentials(SignInCredentials credentials)
{
    return m_credentials->writeCredentials(std::move(credentials));
}

Task<> SignInSettingsStore::deleteStoredCredentials()
{
    return m_credentials->deleteCredentials();
}
