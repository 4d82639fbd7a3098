#include "core/platform/stores/key_service.h"

#include "core/async/race.h"
#include "core/platform/stores/keyring.h"

#include <QDBusConnection>
#include <QDBusConnectionInterface>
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

static Task<> passOn(OnceCompleter<KeyServiceAnswer> first, OnceCompleter<bool> second)
{
    co_await first;
    second.completeOnce(true);
}

// A keyring may be busy for a while, such as after the computer's start.
static constexpr auto patience = 15s;

// The library waits for minutes when the service hangs, but also as long as the user needs to type
// a password. Then the service answers other questions.
static Task<> endWithoutService(
    OnceCompleter<KeyServiceAnswer> answer, std::shared_ptr<Clock> clock)
{
    while (!answer.isCompleted()) {
        Subscription silence = clock->after(patience, [=] { answer.completeOnce({}); });
        co_await keyringState();
        silence = {};
        const OnceCompleter<bool> pause;
        const Subscription timer = clock->after(5s, [pause] { pause.completeOnce(true); });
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

// Called on the key thread. The library would wait for the keyring's password for 25 seconds only.
static Task<> startJob(KeyServiceRequest request, std::function<void(KeyServiceAnswer)> finish)
{
    if (!co_await openKeyring())
        co_return finish({.error = QKeychain::AccessDenied, .message = {}, .secret = {}});
    QKeychain::Job* job = jobFor(request); // deletes itself when it has finished
    job->setKey(request.key);
    QObject::connect(job, &QKeychain::Job::finished, job, [=] { finish(answerOf(*job)); });
    job->start();
}

static Task<KeyServiceAnswer> askOnce(KeyServiceRequest request, std::shared_ptr<Clock> clock)
{
    const OnceCompleter<KeyServiceAnswer> answer;
    const auto finish = [=](const KeyServiceAnswer& found) {
        keyThread().post([=] { answer.completeOnce(found); });
    };
    keyThread().run([=] { std::ignore = startJob(request, finish); });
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
