#include "core/platform/stores/system_key_store.h"

#include "core/log/log.h"
#include "core/platform/desktop/bus_calls.h"

#include <QDBusConnection>
#include <QDBusConnectionInterface>
#include <QDBusPendingReply>
#include <QLibrary>
#include <qt6keychain/keychain.h>

using namespace Qt::StringLiterals;
using namespace std::chrono_literals;

static const SecureKeyStoreError locked{u"the keyring is locked"_s};

template <class Job>
static std::unique_ptr<Job> jobFor(const QString& key)
{
    auto job = std::make_unique<Job>(u"orvo"_s);
    job->setAutoDelete(false);
    job->setKey(key);
    return job;
}

// What the key service says to one request.
struct KeyServiceAnswer {
    QKeychain::Error error = QKeychain::NoBackendAvailable;
    QString message;
    QString secret;
};

static bool hasKeyService()
{
    const QDBusConnectionInterface* bus = QDBusConnection::sessionBus().interface();
    if (!bus)
        return false;
    const QStringList services
        = bus->registeredServiceNames().value() + bus->activatableServiceNames().value();
    return services.contains(u"org.freedesktop.secrets"_s)
        || !services.filter(u"org.kde.kwalletd"_s).isEmpty();
}

// The key service that the library has talked to.
static QString talkedTo;

static QString keyServiceOwner()
{
    const QDBusConnectionInterface* bus = QDBusConnection::sessionBus().interface();
    return bus ? bus->serviceOwner(u"org.freedesktop.secrets"_s).value() : QString();
}

// The library goes on asking a service that has ended, although another one took its place.
static void forgetKeyService()
{
    using Disconnect = void (*)();
    static const auto disconnect = reinterpret_cast<Disconnect>(
        QLibrary::resolve(u"secret-1"_s, 0, "secret_service_disconnect"));
    if (disconnect)
        disconnect();
}

// Asks the key service what the library doesn't tell.
static Task<QDBusMessage> ask(QString method, QVariant argument)
{
    auto question = QDBusMessage::createMethodCall(u"org.freedesktop.secrets"_s,
        u"/org/freedesktop/secrets"_s, u"org.freedesktop.Secret.Service"_s, method);
    question << argument;
    co_return co_await answerTo(question);
}

static Task<> passOn(OnceCompleter<bool> first, OnceCompleter<bool> second)
{
    co_await first;
    second.completeOnce(true);
}

// The library waits for minutes when the service hangs, but also as long as the user needs to type
// a password. Then the service answers other questions.
static Task<> endWithoutService(OnceCompleter<bool> isDone, std::shared_ptr<Clock> clock)
{
    while (!isDone.isCompleted()) {
        Subscription silence = clock->after(5s, [=] { isDone.completeOnce(false); });
        co_await ask(u"ReadAlias"_s, u"default"_s);
        silence = {};
        const OnceCompleter<bool> pause;
        const Subscription timer = clock->after(1s, [pause] { pause.completeOnce(true); });
        std::ignore = passOn(isDone, pause);
        co_await pause;
    }
}

template <class Job>
static Task<KeyServiceAnswer> runOnce(std::unique_ptr<Job> job, std::shared_ptr<Clock> clock)
{
    const OnceCompleter<bool> isDone;
    // Queued, since the job still uses itself after telling that it has finished.
    QObject::connect(
        job.get(), &Job::finished, job.get(), [isDone] { isDone.completeOnce(true); },
        Qt::QueuedConnection);
    job->start();
    std::ignore = endWithoutService(isDone, std::move(clock));
    if (!co_await isDone) {
        job.release()->setAutoDelete(true); // should it ever finish
        co_return {};
    }
    KeyServiceAnswer answer{job->error(), job->errorString(), {}};
    if constexpr (std::is_same_v<Job, QKeychain::ReadPasswordJob>)
        answer.secret = job->textData();
    co_return answer;
}

template <class MakeJob>
static Task<KeyServiceAnswer> run(std::shared_ptr<Clock> clock, MakeJob makeJob)
{
    const KeyServiceAnswer answer = co_await runOnce(makeJob(), clock);
    if (talkedTo.isEmpty())
        talkedTo = keyServiceOwner(); // the first job has started it
    if (answer.error != QKeychain::OtherError)
        co_return answer;
    const QString owner = keyServiceOwner();
    if (owner.isEmpty() || owner == std::exchange(talkedTo, owner))
        co_return answer;
    forgetKeyService();
    co_return co_await runOnce(makeJob(), clock);
}

// A user who doesn't unlock the keyring hides its secrets: the service says that there are none.
static Task<bool> isLocked(QString key)
{
    QDBusArgument attributes;
    attributes.beginMap(QMetaType::QString, QMetaType::QString);
    for (const auto& [name, value] : {std::pair(u"server"_s, u"orvo"_s), {u"user"_s, key}}) {
        attributes.beginMapEntry();
        attributes << name << value;
        attributes.endMapEntry();
    }
    attributes.endMap();
    using Paths = QList<QDBusObjectPath>;
    const QDBusPendingReply<Paths, Paths> found
        = co_await ask(u"SearchItems"_s, QVariant::fromValue(attributes));
    co_return found.isValid() && !found.argumentAt<1>().isEmpty();
}

// Whether the service has no keyring to store in. It asks the user to make one then.
static Task<bool> isWithoutKeyring()
{
    const QDBusPendingReply<QDBusObjectPath> keyring = co_await ask(u"ReadAlias"_s, u"default"_s);
    co_return keyring.isValid() && keyring.value().path() == u"/"_s;
}

SystemKeyStore::SystemKeyStore(std::shared_ptr<Clock> clock)
    : m_clock(std::move(clock))
{
}

bool SystemKeyStore::isInMemory(const KeyServiceAnswer& failed)
{
    using namespace QKeychain;
    // A service that refuses must not be mistaken for a missing one: its secrets are still there.
    const bool isMissing = failed.error == NoBackendAvailable || failed.error == NotImplemented
        || (failed.error == OtherError && !hasKeyService());
    if (isMissing)
        keepInMemory(u"no key service answers"_s);
    return m_isInMemory;
}

void SystemKeyStore::keepInMemory(const QString& reason)
{
    if (std::exchange(m_isInMemory, true))
        return;
    logWarning(u"SystemKeyStore: %1, so secrets are kept in memory and forgotten when the program "
               "ends"_s.arg(reason));
}

Task<std::expected<std::optional<QString>, SecureKeyStoreError>> SystemKeyStore::read(QString key)
{
    if (!m_asksAgain.hasExpired())
        co_return std::unexpected(locked);
    if (!m_isInMemory) {
        const auto answer
            = co_await run(m_clock, [&] { return jobFor<QKeychain::ReadPasswordJob>(key); });
        if (answer.error == QKeychain::NoError)
            co_return answer.secret;
        if (answer.error == QKeychain::EntryNotFound) {
            if (!co_await isLocked(key))
                co_return std::nullopt;
            m_asksAgain.setRemainingTime(5s);
            co_return std::unexpected(locked);
        }
        if (!isInMemory(answer))
            co_return std::unexpected(SecureKeyStoreError(answer.message));
    }
    const auto found = m_secrets.constFind(key);
    co_return found == m_secrets.constEnd() ? std::nullopt : std::optional(*found);
}

Task<std::expected<void, SecureKeyStoreError>> SystemKeyStore::write(QString key, QString value)
{
    if (!m_isInMemory) {
        const auto answer = co_await run(m_clock, [&] {
            auto request = jobFor<QKeychain::WritePasswordJob>(key);
            request->setTextData(value);
            return request;
        });
        if (answer.error == QKeychain::NoError)
            co_return {};
        if (!isInMemory(answer)) {
            if (!co_await isWithoutKeyring())
                co_return std::unexpected(SecureKeyStoreError(answer.message));
            keepInMemory(u"the user has no keyring and wants none"_s);
        }
    }
    m_secrets.insert(key, value);
    co_return {};
}

Task<std::expected<void, SecureKeyStoreError>> SystemKeyStore::remove(QString key)
{
    if (!m_asksAgain.hasExpired())
        co_return std::unexpected(locked);
    if (!m_isInMemory) {
        const auto answer
            = co_await run(m_clock, [&] { return jobFor<QKeychain::DeletePasswordJob>(key); });
        if (answer.error == QKeychain::NoError || answer.error == QKeychain::EntryNotFound)
            co_return {};
        if (!isInMemory(answer))
            co_return std::unexpected(SecureKeyStoreError(answer.message));
    }
    m_secrets.remove(key);
    co_return {};
}
