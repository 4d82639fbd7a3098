#include "core/platform/stores/system_key_store.h"

#include "core/async/own_thread.h"
#include "core/log/log.h"
#include "core/platform/stores/keyring.h"

#include <QDeadlineTimer>

#include <mutex>

using namespace Qt::StringLiterals;
using namespace std::chrono_literals;

struct KeyringRequest {
    enum class Kind : std::uint8_t { read, write, remove };

    Kind kind;
    QString key;
    QString secret = {}; // to write
    quint64 number = ++latest;
    std::atomic<KeyringState> state = KeyringState::unknown; // of the keyring, when last checked

    inline static quint64 latest = 0; // only used in the UI thread
};

using Kind = KeyringRequest::Kind;

// Shared by the threads that use the keyring.
struct KeyringAccess {
    enum class Question : std::uint8_t {
        none,
        asked,
        unanswered, // the program has continued without a reply
    };

    std::atomic<bool> isWindowOpen = false;
    std::mutex asking; // the user is asked once for all waiting requests
    std::atomic<Question> question = Question::none;
    QDeadlineTimer nextQuestion; // the user isn't asked again for a few seconds after a refusal

    std::mutex changing;
    QMap<QString, quint64> changes; // number of the newest request, by key
};

static const SecureKeyStoreError unavailable{u"the keyring is locked or doesn't respond"_s};

static Keyring::Answer sendTo(
    Keyring& keyring, const KeyringRequest& request, KeyringAccess& access)
{
    if (request.kind == Kind::read)
        return keyring.read(request.key);
    const std::scoped_lock lock(access.changing);
    quint64& newest = access.changes[request.key];
    if (newest > request.number)
        return {};
    newest = request.number;
    return request.kind == Kind::write ? keyring.write(request.key, request.secret)
                                       : keyring.remove(request.key);
}

// Runs in a thread of its own. Asks the user to open the keyring, if necessary, before it passes on
// the request.
static Keyring::Answer perform(KeyringRequest& request, KeyringAccess& access)
{
    using Question = KeyringAccess::Question;
    Keyring* const keyring = desktopKeyring();
    if (!keyring)
        return std::unexpected(unavailable);
    const auto isUserNeeded = [&] {
        request.state = keyring->state(request.key);
        return request.state == KeyringState::locked
            || (request.state == KeyringState::missing && request.kind == Kind::write);
    };
    if (isUserNeeded()) {
        if (access.question == Question::unanswered) {
            request.state = KeyringState::locked;
            return std::unexpected(unavailable);
        }
        const std::scoped_lock lock(access.asking);
        if (isUserNeeded() && access.nextQuestion.hasExpired()) {
            access.question = Question::asked;
            access.isWindowOpen.wait(false); // it would open in front of the question
            keyring->open();
            access.question = Question::none;
            if (isUserNeeded())
                access.nextQuestion.setRemainingTime(5s);
        }
    }
    Keyring::Answer answer;
    if (request.state == KeyringState::open) {
        answer = sendTo(*keyring, request, access);
        // A keyring that has just been locked returns no secrets.
        if (!answer || (!*answer && request.kind == Kind::read))
            request.state = keyring->state(request.key);
    }
    if (request.state == KeyringState::locked || request.state == KeyringState::unknown)
        return std::unexpected(unavailable);
    return answer;
}

static KeyringState keyringState()
{
    Keyring* const keyring = desktopKeyring();
    return keyring ? keyring->state() : KeyringState::unknown;
}

SystemKeyStore::SystemKeyStore(
    std::shared_ptr<Clock> clock, std::shared_ptr<AppLifecycleHolder> lifecycle)
    : m_clock(std::move(clock))
    , m_access(std::make_shared<KeyringAccess>())
{
    const auto allowQuestions = [access = m_access] {
        access->isWindowOpen = true;
        access->isWindowOpen.notify_all();
    };
    // The window doesn't get the focus if the user is typing in another one.
    m_windowOpening = {lifecycle->isResumed.subscribe([=](bool isResumed) {
                           if (isResumed)
                               allowQuestions();
                       }),
        m_clock->after(3s, allowQuestions)};
}

// Called when the result of a request shows that the keyring can't be used.
void SystemKeyStore::keepInMemory(Storage storage, const KeyringRequest& request)
{
    const bool isOutdated = request.number <= m_lastBeforeRetry;
    if (isOutdated || std::exchange(m_storage, storage) == storage)
        return;
    logWarning(u"%1, so secrets are kept in memory and forgotten when the program ends"_s.arg(
        storage == Storage::memory ? u"The user has no keyring and wants none"_s
                                   : u"No key service answers"_s));
}

Task<> SystemKeyStore::useKeyring(std::shared_ptr<KeyringRequest> request, Promise<Answer> answer)
{
    const Answer found = co_await runInOwnThread(
        [request, access = m_access] { return perform(*request, *access); });
    if (request->state == KeyringState::unknown)
        keepInMemory(Storage::memoryForNow, *request);
    else if (request->state == KeyringState::missing && request->kind == Kind::write)
        keepInMemory(Storage::memory, *request);
    answer.completeOnce(found);
}

// The keyring's prompt may be hidden behind a window, so the program continues after a while. The
// request is still performed when the user replies.
Task<SystemKeyStore::Answer> SystemKeyStore::ask(std::shared_ptr<KeyringRequest> request)
{
    const Promise<Answer> answer;
    std::ignore = useKeyring(request, answer);
    const Subscription timeout = m_clock->after(20s, [=, this] {
        if (request->state == KeyringState::unknown)
            keepInMemory(Storage::memoryForNow, *request);
        auto asked = KeyringAccess::Question::asked;
        m_access->question.compare_exchange_strong(asked, KeyringAccess::Question::unanswered);
        answer.completeOnce(std::unexpected(unavailable));
    });
    co_return co_await answer;
}

Task<SystemKeyStore::Answer> SystemKeyStore::read(QString key)
{
    if (m_storage == Storage::keyring) {
        const Answer answer = co_await ask(std::make_shared<KeyringRequest>(Kind::read, key));
        if (m_storage == Storage::keyring)
            co_return answer;
    }
    const auto found = m_secrets.constFind(key);
    co_return found == m_secrets.constEnd() ? std::nullopt : std::optional(*found);
}

Task<std::expected<void, SecureKeyStoreError>> SystemKeyStore::write(QString key, QString value)
{
    if (m_storage == Storage::keyring) {
        const Answer answer
            = co_await ask(std::make_shared<KeyringRequest>(Kind::write, key, value));
        if (answer && m_storage == Storage::keyring)
            co_return {};
        if (m_storage == Storage::keyring)
            co_return std::unexpected(answer.error());
    }
    m_secrets.insert(key, value);
    co_return {};
}

Task<std::expected<void, SecureKeyStoreError>> SystemKeyStore::remove(QString key)
{
    m_secrets.remove(key);
    if (m_storage == Storage::memory)
        co_return {};
    const auto request = std::make_shared<KeyringRequest>(Kind::remove, key);
    if (m_storage == Storage::memoryForNow) {
        std::ignore = ask(request);
        co_return {};
    }
    const Answer answer = co_await ask(request);
    if (!answer && m_storage == Storage::keyring)
        co_return std::unexpected(answer.error());
    co_return {};
}

Task<bool> SystemKeyStore::isOpen()
{
    if (m_storage != Storage::keyring)
        co_return m_storage == Storage::memory;
    co_return co_await runInOwnThread(keyringState) == KeyringState::open;
}

Task<bool> SystemKeyStore::retryAndCheckOpen()
{
    if (m_storage == Storage::memoryForNow
        && co_await runInOwnThread(keyringState) == KeyringState::open) {
        m_storage = Storage::keyring;
        m_lastBeforeRetry = KeyringRequest::latest;
        m_secrets.clear();
    }
    co_return co_await isOpen();
}
