#include "core/platform/stores/key_service.h"

#include "core/async/race.h"
#include "core/platform/desktop/bus_calls.h"

#include <QDBusConnection>
#include <QDBusConnectionInterface>
#include <QDBusPendingReply>
#include <QLibrary>
#include <QThread>

using namespace Qt::StringLiterals;
using namespace std::chrono_literals;

// The library goes on with each event of the thread that it was asked in. In the window's thread it
// would wait until the window is built, and the sign-in with it.
class KeyThread {
public:
    KeyThread()
    {
        m_events.moveToThread(&m_thread);
        m_thread.start();
    }

    ~KeyThread()
    {
        m_thread.quit();
        m_thread.wait();
    }

    template <class Work>
    void run(Work work)
    {
        QMetaObject::invokeMethod(&m_events, std::move(work), Qt::QueuedConnection);
    }

    // Called on the thread, to go on where it was made.
    template <class Action>
    void post(Action action)
    {
        QMetaObject::invokeMethod(&m_answers, std::move(action), Qt::QueuedConnection);
    }

private:
    QThread m_thread;
    QObject m_events;
    QObject m_answers;
};

static KeyThread& keyThread()
{
    static KeyThread thread;
    return thread;
}

bool hasKeyService()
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
        keyThread().run(disconnect);
}

// Asks the key service what the library doesn't tell.
static Task<QDBusMessage> ask(QString method, QVariant argument)
{
    auto question = QDBusMessage::createMethodCall(u"org.freedesktop.secrets"_s,
        u"/org/freedesktop/secrets"_s, u"org.freedesktop.Secret.Service"_s, method);
    question << argument;
    co_return co_await answerTo(question);
}

static Task<> passOn(OnceCompleter<KeyServiceAnswer> first, OnceCompleter<bool> second)
{
    co_await first;
    second.completeOnce(true);
}

// The library waits for minutes when the service hangs, but also as long as the user needs to type
// a password. Then the service answers other questions.
static Task<> endWithoutService(
    OnceCompleter<KeyServiceAnswer> answer, std::shared_ptr<Clock> clock)
{
    while (!answer.isCompleted()) {
        Subscription silence = clock->after(5s, [=] { answer.completeOnce({}); });
        co_await ask(u"ReadAlias"_s, u"default"_s);
        silence = {};
        const OnceCompleter<bool> pause;
        const Subscription timer = clock->after(1s, [pause] { pause.completeOnce(true); });
        std::ignore = passOn(answer, pause);
        co_await pause;
    }
}

static QKeychain::Job* jobFor(const KeyServiceRequest& request)
{
    const QString service = u"orvo"_s;
    switch (request.kind) {
    case KeyServiceRequest::Kind::read:
        return new QKeychain::ReadPasswordJob(service);
    case KeyServiceRequest::Kind::remove:
        return new QKeychain::DeletePasswordJob(service);
    case KeyServiceRequest::Kind::write:
        auto* job = new QKeychain::WritePasswordJob(service);
        job->setTextData(request.secret);
        return job;
    }
}

static KeyServiceAnswer answerOf(const QKeychain::Job& job)
{
    const auto* found = qobject_cast<const QKeychain::ReadPasswordJob*>(&job);
    return {job.error(), job.errorString(), found ? found->textData() : QString()};
}

static Task<KeyServiceAnswer> askOnce(KeyServiceRequest request, std::shared_ptr<Clock> clock)
{
    const OnceCompleter<KeyServiceAnswer> answer;
    keyThread().run([=] {
        QKeychain::Job* job = jobFor(request); // deletes itself when it has finished
        job->setKey(request.key);
        QObject::connect(job, &QKeychain::Job::finished, job, [=] {
            keyThread().post([answer, found = answerOf(*job)] { answer.completeOnce(found); });
        });
        job->start();
    });
    std::ignore = endWithoutService(answer, std::move(clock));
    co_return co_await answer;
}

Task<KeyServiceAnswer> askKeyService(KeyServiceRequest request, std::shared_ptr<Clock> clock)
{
    const KeyServiceAnswer answer = co_await askOnce(request, clock);
    if (talkedTo.isEmpty())
        talkedTo = keyServiceOwner(); // the first job has started it
    if (answer.error != QKeychain::OtherError)
        co_return answer;
    const QString owner = keyServiceOwner();
    if (owner.isEmpty() || owner == std::exchange(talkedTo, owner))
        co_return answer;
    forgetKeyService();
    co_return co_await askOnce(request, clock);
}

Task<bool> isLocked(QString key)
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

Task<bool> isWithoutKeyring()
{
    const QDBusPendingReply<QDBusObjectPath> keyring = co_await ask(u"ReadAlias"_s, u"default"_s);
    co_return keyring.isValid() && keyring.value().path() == u"/"_s;
}
