/*
 * Registers what the conversation feature needs for a signed-in user, and what has to run during a
 * session. The singletons are lazy, so registering them starts nothing; the session steps below
 * resolve those that must work without being asked for by a view. Both parts go through the same
 * container, so a step and a view that resolve the same type share one object.
 */
#include "core/di/feature_registration.h"
#include "feature/conversations/domain/conversation_list.h"
#include "feature/conversations/domain/message_draft_repository.h"
#include "feature/conversations/domain/read_marks.h"
#include "feature/conversations/domain/search/conversation_search_runner.h"
#include "feature/conversations/infrastructure/chats/stored_chat_history.h"
#include "feature/conversations/infrastructure/chats/stored_pending_texts.h"
#include "feature/conversations/infrastructure/clear_older_messages.h"
#include "feature/conversations/infrastructure/conference_service.h"
#include "feature/conversations/infrastructure/rest_conversation_history.h"
#include "feature/conversations/infrastructure/session_message_handlers.h"

static quint32 ownNumber(ServiceContainer& services)
{
    return services.resolve<SignedInUser>()->number;
}

static std::shared_ptr<ConversationHistoryRepository> conversationHistory(
    ServiceContainer& services)
{
    // Captures the container by reference, which is fine because it is used only before this
    // function returns. Both clients get the same headers and differ only in the name of their
    // address.
    const auto service = [&](const QString& addressName) {
        return apiHttpClient(services, addressName, ApiHeader::authorization | ApiHeader::accept);
    };
    return std::make_shared<RestConversationHistory>(ownNumber(services),
        service(QStringLiteral("conversationApiClientBaseUrl")),
        service(QStringLiteral("lastConversationApiClientBaseUrl")));
}

void registerConversations(FeatureRegistration& feature)
{
    feature.forUser([](RegistrationHelper& user) {
        // Needs its own factory because the repository takes the user's number as text, which the
        // container can't supply by type.
        user.registerLazySingleton<MessageRepository>([](ServiceContainer& services) {
            return std::make_shared<MessageRepository>(
                services.resolve<LocalDatabase>(), QString::number(ownNumber(services)));
        });
        user.registerLazySingleton<MessageDraftRepository>();
        user.registerLazySingleton<LastConversationDao>();
        user.registerLazySingleton<MessageAckTracker>();
        user.registerLazySingleton<ArrivingTexts>();
        user.registerLazySingleton<ConversationHistoryRepository>(conversationHistory);
        user.registerLazySingleton<ChatHistory, StoredChatHistory>();
        user.registerLazySingleton<StoredPendingTexts>();
        // Forwards to the singleton above, so that code asking for PendingTexts gets the very
        // object that the session starts. A second registration in the style of ChatHistory would
        // name the class twice and could leave users with an object that was never started.
        user.registerLazySingleton<PendingTexts>(
            [](ServiceContainer& services) { return services.resolve<StoredPendingTexts>(); });
        user.registerLazySingleton<ReadMarks>();
        user.registerLazySingleton<ConversationList>();
        user.registerLazySingleton<ConversationSearchState>();
        user.registerLazySingleton<ConversationSearchRunner>();
        user.registerLazySingleton<ConferenceInfoLocalRepository>();
        user.registerLazySingleton<ConferenceService>();
    });

    // Resolving creates the service, and the returned Subscription hands it to the session to
    // hold.
    feature.inSession(SessionStep::people, [](ServiceContainer& services) {
        return Subscription(services.resolve<ConferenceService>());
    });
    // Starts the object that PendingTexts also resolves to.
    feature.inSession(SessionStep::messages,
        [](ServiceContainer& services) { return services.resolve<StoredPendingTexts>()->start(); });
    feature.inSession<IncomingMessageHandler>(SessionStep::messages);
    feature.inSession<ForwardedMessageHandler>(SessionStep::messages);
    // ReadMarks takes part in three steps, all on one instance: it follows two sources here and
    // below, and sends in the upkeep step.
    feature.inSession(SessionStep::messages, [](ServiceContainer& services) {
        return services.resolve<ReadMarks>()->followReadMarkers();
    });
    feature.inSession(SessionStep::messages, [](ServiceContainer& services) {
        return services.resolve<ReadMarks>()->followForwardedReads();
    });
    feature.inSession<FetchConversationsOnUserChangeUseCase>(SessionStep::messages);
    // The search cubit talks to ConversationSearchState and not to the runner, so this step is
    // what creates the runner.
    feature.inSession(SessionStep::messages, [](ServiceContainer& services) {
        return Subscription(services.resolve<ConversationSearchRunner>());
    });
    feature.inSession<ServerErrorHandler>(SessionStep::messages);
    feature.inSession<ClearOlderMessagesUseCase>(SessionStep::upkeep);
    // Registered under upkeep, apart from the two steps that follow incoming reads.
    feature.inSession(SessionStep::upkeep, [](ServiceContainer& services) {
        return services.resolve<ReadMarks>()->sendWhenConnected();
    });
}
