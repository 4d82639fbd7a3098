#include "feature/authentication/infrastructure/credentials_store.h"

#include "core/async/race.h"
#include "core/di/environment.h"
#include "core/log/log.h"
#include "feature/authentication/infrastructure/stored_credentials.h"

using namespace Qt::StringLiterals;
using namespace std::chrono_literals;

static const QString credentialsKey = u"qv_credentials"_s;
static constexpr int maxAttempts = 5;

static QString retryText(const QString& name, int attempt)
{
    return u"CredentialsStore %1 failed! retrying... %2/%3"_s.arg(name).arg(attempt).arg(
        maxAttempts);
}

// Repeats an access until it succeeds, up to `maxAttempts` times, and returns the last result.
template <class Access>
static auto retryAsync(std::shared_ptr<Clock> clock, QString name, std::chrono::milliseconds pause,
    Access access) -> decltype(access())
{
    for (int attempt = 1;; ++attempt) {
        auto result = co_await access();
        if (result || attempt == maxAttempts)
            co_return result;
        co_await waitFor(clock, pause);
        logInfo(retryText(name, attempt));
    }
}

// If the access keeps failing, opens a mail draft with the error, except in production.
template <class Access>
static Task<> changeOrReport(std::shared_ptr<Clock> clock, SendCrashReportUseCase sendCrashReport,
    QString name, std::chrono::milliseconds pause, Access access)
{
    const auto result = co_await retryAsync(clock, name, pause, access);
    if (!result && isNonProd())
        sendCrashReport(retryText(name, maxAttempts - 1));
}

Task<std::expected<std::optional<SignInCredentials>, SecureKeyStoreError>>
CredentialsStore::readCredentials()
{
    const auto stored = co_await retryAsync(m_clock, u"getCredentials"_s, 200ms,
        [secrets = m_secrets] { return secrets->read(credentialsKey); });
    if (!stored)
        co_return std::unexpected(stored.error());
    if (!*stored)
        co_return std::nullopt;
    auto credentials = storedCredentialsFromJson(**stored);
    if (!credentials)
        co_await deleteCredentials();
    co_return credentials;
}

Task<> CredentialsStore::writeCredentials(SignInCredentials credentials)
{
    const QString text = storedCredentialsToJson(credentials);
    co_await changeOrReport(m_clock, m_sendCrashReport, u"updateCredentials"_s, 200ms,
        [secrets = m_secrets, text] { return secrets->write(credentialsKey, text); });
}

Task<> CredentialsStore::deleteCredentials()
{
    co_await changeOrReport(m_clock, m_sendCrashReport, u"removeCredentials"_s, 100ms,
        [secrets = m_secrets] { return secrets->remove(credentialsKey); });
}
