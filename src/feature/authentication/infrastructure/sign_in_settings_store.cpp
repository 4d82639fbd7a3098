#include "feature/authentication/domain/sign_in_settings_store.h"

#include "core/messaging/session_failures.h"
#include "feature/authentication/infrastructure/credentials_store.h"

using namespace Qt::StringLiterals;

static const QString rememberMeKey = u"qv_remember_me"_s;
static const QString autoSignInKey = u"qv_auto_sign_in"_s;

// The user whose credentials may be used. If the keyring didn't respond when credentials were to be
// deleted, it still contains an earlier user's credentials.
static const QString ownerKey = u"credentials_owner"_s;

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
    return isChosen ? m_preferences->write(autoSignInKey, true)
                    : m_preferences->removeForGood(autoSignInKey);
}

Task<ApiResult<std::optional<SignInCredentials>>> SignInSettingsStore::readStoredCredentials()
{
    const auto stored = co_await m_credentials->readCredentials();
    if (!stored || (!*stored && !co_await isKeyringOpen()))
        co_return KeyStorageFailure();
    const QVariant owner = m_preferences->value(ownerKey);
    if (*stored && owner.isValid() && owner != (*stored)->identity.text) {
        co_await m_credentials->deleteCredentials();
        co_return std::nullopt;
    }
    co_return *stored;
}

Task<> SignInSettingsStore::saveCredentials(SignInCredentials credentials)
{
    co_await m_preferences->write(ownerKey, credentials.identity.text);
    co_await m_credentials->writeCredentials(credentials);
}

Task<> SignInSettingsStore::replaceStoredPassword(QString former, QString password)
{
    auto stored = (co_await readStoredCredentials()).value_or(std::nullopt);
    if (!stored || stored->password != former)
        co_return;
    stored->password = password;
    co_await saveCredentials(*stored);
}

Task<> SignInSettingsStore::deleteStoredCredentials()
{
    co_await m_preferences->write(ownerKey, QString());
    co_await m_credentials->deleteCredentials();
}

Task<bool> SignInSettingsStore::isKeyringOpen()
{
    return m_credentials->isKeyringOpen();
}

Task<bool> SignInSettingsStore::retryKeyring()
{
    return m_credentials->retryKeyring();
}
