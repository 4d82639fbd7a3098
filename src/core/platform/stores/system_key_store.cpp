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
    std::atomic<KeyringState> seen = KeyringState::unknown; // at the last look

    inline static quint64 latest = 0; // on the UI thread
};

using Kind = KeyringRequest::Kind;

// What the threads share that visit the keyring.
struct KeyringTurns {
    enum class Question : std::uint8_t {
        none,
        asked,
        leftOpen, // the program has gone on without an answer
    };

    std::mutex asking; // one question serves all who wait for it
    std::atomic<Question> question = Question::none;
    QDeadlineTimer asksAgain; // who has just refused isn't asked at once

    std::mutex changing;
    QMap<QString, quint64> changes; // the newest of each secret
};

static const SecureKeyStoreError locked{u"the keyring is locked"_s};

static Keyring::Answer act(Keyring& keyring, const KeyringRequest& request, KeyringTurns& turns)
{
    if (request.kind == Kind::read)
        return keyring.read(request.key);
    const std::scoped_lock turn(turns.changing);
    quint64& newest = turns.changes[request.key];
    if (newest > request.number)
        return {};
    newest = request.number;
    return request.kind == Kind::write ? keyring.write(request.key, request.secret)
                                       : keyring.remove(request.key);
}

// All rules for the keyring, on a thread of their own: look, ask the user if need be, look again,
// then act.
static Keyring::Answer visit(KeyringRequest& request, KeyringTurns& turns)
{
    using Question = KeyringTurns::Question;
    Keyring* const keyring = desktopKeyring();
    if (!keyring)
        return {};
    const auto isUserNeeded = [&] {
        request.seen = keyring->state(request.key);
        return request.seen == KeyringState::locked
            || (request.seen == KeyringState::missing && request.kind == Kind::write);
    };
    if (isUserNeeded()) {
        if (turns.question == Question::leftOpen) {
            request.seen = KeyringState::locked;
            return std::unexpected(locked);
        }
        const std::scoped_lock turn(turns.asking);
        if (isUserNeeded() && turns.asksAgain.hasExpired()) {
            turns.question = Question::asked;
            keyring->open();
            turns.question = Question::none;
            if (isUserNeeded())
                turns.asksAgain.setRemainingTime(5s);
        }
    }
    Keyring::Answer answer;
    if (request.seen == KeyringState::open) {
        answer = act(*keyring, request, turns);
        // One that was locked just now hides its secrets.
        if (!answer || (!*answer && request.kind == Kind::read))
            request.seen = keyring->state(request.key);
    }
    if (request.seen == KeyringState::locked)
        return std::unexpected(locked);
    return answer;
}

static KeyringState keyringState()
{
    Keyring* const keyring = desktopKeyring();
    return keyring ? keyring->state() : KeyringState::unknown;
}

SystemKeyStore::SystemKeyStore(std::shared_ptr<Clock> clock)
    : m_clock(std::move(clock))
    , m_turns(std::make_shared<KeyringTurns>())
{
}

void SystemKeyStore::keepInMemory(Place place)
{
    if (std::exchange(m_place, place) == place)
        return;
    logWarning(u"%1, so secrets are kept in memory and forgotten when the program ends"_s.arg(
        place == Place::memory ? u"The user has no keyring and wants none"_s
                               : u"No key service answers"_s));
}

Task<> SystemKeyStore::visitKeyring(std::shared_ptr<KeyringRequest> request, Promise<Answer> answer)
{
    const Answer found
        = co_await runInOwnThread([request, turns = m_turns] { return visit(*request, *turns); });
    if (request->seen == KeyringState::unknown)
        keepInMemory(Place::memoryForNow);
    else if (request->seen == KeyringState::missing && request->kind == Kind::write)
        keepInMemory(Place::memory);
    answer.completeOnce(found);
}

// The keyring's question may be hidden by a window: then the program goes on. What was asked for is
// done when the user has answered.
Task<SystemKeyStore::Answer> SystemKeyStore::ask(std::shared_ptr<KeyringRequest> request)
{
    const Promise<Answer> answer;
    std::ignore = visitKeyring(request, answer);
    const Subscription patience = m_clock->after(20s, [=, this] {
        if (request->seen == KeyringState::unknown)
            keepInMemory(Place::memoryForNow);
        auto asked = KeyringTurns::Question::asked;
        m_turns->question.compare_exchange_strong(asked, KeyringTurns::Question::leftOpen);
        answer.completeOnce(std::unexpected(locked));
    });
    co_return co_await answer;
}

Task<SystemKeyStore::Answer> SystemKeyStore::read(QString key)
{
    if (m_place == Place::keyring) {
        const Answer answer = co_await ask(std::make_shared<KeyringRequest>(Kind::read, key));
        if (m_place == Place::keyring)
            co_return answer;
    }
    const auto found = m_secrets.constFind(key);
    co_return found == m_secrets.constEnd() ? std::nullopt : std::optional(*found);
}

Task<std::expected<void, SecureKeyStoreError>> SystemKeyStore::write(QString key, QString value)
{
    if (m_place == Place::keyring) {
        const Answer answer
            = co_await ask(std::make_shared<KeyringRequest>(Kind::write, key, value));
        if (answer && m_place == Place::keyring)
            co_return {};
        if (m_place == Place::keyring)
            co_return std::unexpected(answer.error());
    }
    m_secrets.insert(key, value);
    co_return {};
}

Task<std::expected<void, SecureKeyStoreError>> SystemKeyStore::remove(QString key)
{
    m_secrets.remove(key);
    if (m_place == Place::memory)
        co_return {};
    const auto request = std::make_shared<KeyringRequest>(Kind::remove, key);
    if (m_place == Place::memoryForNow) {
        std::ignore = ask(request);
        co_return {};
    }
    const Answer answer = co_await ask(request);
    if (!answer && m_place == Place::keyring)
        co_return std::unexpected(answer.error());
    co_return {};
}

Task<bool> SystemKeyStore::isOpen()
{
    if (m_place != Place::keyring)
        co_return m_place == Place::memory;
    co_return co_await runInOwnThread(keyringState) == KeyringState::open;
}

Task<bool> SystemKeyStore::isOpenAgain()
{
    if (m_place == Place::memoryForNow
        && co_await runInOwnThread(keyringState) == KeyringState::open) {
        m_place = Place::keyring;
        m_secrets.clear();
    }
    co_return co_await isOpen();
}
