/*
 * Sets up the services behind the chats on top of a fake client and a fake history service, while
 * the database, the message repository and the pending texts are the real ones. The constructor
 * registers the services, connects the client and starts the pending texts, so a test can act
 * right after it. Tests then steer through the public members and call settle() before they check
 * results. The container is shared, so the destructor clears it again.
 */
#pragma once

#include "core/di/service_container.h"
#include "core/domain/open_interlocutor.h"
#include "fakes/fake_history_service.h"
#include "fakes/fake_qv_client.h"
#include "fakes/numbers_as_names.h"
#include "fakes/settle.h"
#include "feature/attachments/domain/transfer_states.h"
#include "feature/conversations/domain/message_draft_repository.h"
#include "feature/conversations/domain/message_repository.h"
#include "feature/conversations/domain/read_marks.h"
#include "feature/conversations/infrastructure/chats/stored_chat_history.h"
#include "feature/conversations/infrastructure/chats/stored_pending_texts.h"

// Lets a test choose which chat counts as open; nullopt means that none is.
class ChosenInterlocutor : public OpenInterlocutorHolder {
public:
    void lookAt(const std::optional<Interlocutor>& chat) const { m_chat.set(chat); }
};

// Registers the services that chats need while user 12345 is signed in. The server and the history
// service are fakes. The database is real; without a path it is in memory.
class ChatSession {
public:
    explicit ChatSession(const QString& path = {})
        : database(await(LocalDatabase::open(path, QStringLiteral("password"))))
    {
        // The number must match the SignedInUser registered below and the one given to `messages`,
        // or the services would disagree about whose data they handle.
        client->set(SignedInUser{12345});
        ServiceContainer& all = services();
        all.registerLazySingleton<Clock, SystemClock>();
        all.registerLazySingleton<QVClient>([this](auto&) { return client; });
        all.substitute(std::make_shared<SignedInUser>(12345));
        all.registerLazySingleton<LocalDatabase>([this](auto&) { return database; });
        all.registerLazySingleton<MessageRepository>([this](auto&) { return messages; });
        all.registerLazySingleton<ConversationHistoryRepository>([this](auto&) { return history; });
        all.registerLazySingleton<InterlocutorProfiles, NumbersAsNames>();
        all.registerLazySingleton<OpenInterlocutorHolder>([this](auto&) { return open; });
        all.registerLazySingleton<Acknowledgements, Acknowledgements>();
        all.registerLazySingleton<MessageAckTracker, MessageAckTracker>();
        all.substitute(std::make_shared<LiveConnection>(client->live));
        all.registerLazySingleton<ChatHistory, StoredChatHistory>();
        all.registerLazySingleton<StoredPendingTexts, StoredPendingTexts>();
        // Resolves the class registered above, so that both types lead to the same object.
        all.registerLazySingleton<PendingTexts>(
            [](ServiceContainer& container) { return container.resolve<StoredPendingTexts>(); });
        all.registerLazySingleton<ReadMarks, ReadMarks>();
        all.registerLazySingleton<MessageDraftRepository, MessageDraftRepository>();
        all.registerLazySingleton<TransferStates, TransferStates>();
        connect();
        // The pending texts run for as long as this subscription is kept.
        m_texts = all.resolve<StoredPendingTexts>()->start();
    }
    ~ChatSession()
    {
        // The order matters: first the pending texts stop, then the database settles, then the
        // container lets go of the services. Several factories capture `this`, so they must be
        // gone before the members are.
        m_texts = {};
        settle();
        services().clear();
    }
    Q_DISABLE_COPY_MOVE(ChatSession)

    void connect() const
    {
        client->set(QVConnectionState::connected);
        client->set(QVAuthState::authenticated);
    }
    void disconnect() const
    {
        client->disconnectClient();
        // Without this, the `connected` in the next connect() would already make the client live,
        // before `authenticated` is set.
        client->set(QVAuthState::unknown);
    }

    void settle() const { ::settle(*database); }

    const std::shared_ptr<FakeQVClient> client = std::make_shared<FakeQVClient>();
    const std::shared_ptr<FakeHistoryService> history = std::make_shared<FakeHistoryService>();
    const std::shared_ptr<ChosenInterlocutor> open = std::make_shared<ChosenInterlocutor>();
    // Must stay above `messages`, which is built from it: members are initialised in the order of
    // their declaration.
    const std::shared_ptr<LocalDatabase> database;
    const std::shared_ptr<MessageRepository> messages
        = std::make_shared<MessageRepository>(database, QStringLiteral("12345"));

private:
    Subscription m_texts;
};
