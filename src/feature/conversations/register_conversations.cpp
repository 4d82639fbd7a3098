#include "core/di/feature_registration.h"
#include "feature/conversations/domain/last_conversation_dao.h"
#include "feature/conversations/domain/message_draft_repository.h"
#include "feature/conversations/infrastructure/clear_older_messages.h"
#include "feature/conversations/infrastructure/pending_text_resender.h"
#include "feature/conversations/infrastructure/rest_conversation_history.h"
#include "feature/conversations/infrastructure/session_message_handlers.h"

static std::shared_ptr<ConversationHistoryRepository> conversationHistory(
    ServiceContainer& services)
{
    const auto service = [&](const QString& addressName) {
        return apiHttpClient(services, addressName, ApiHeader::authorization);
    };
    return std::make_shared<RestConversationHistory>(
        services.build<GetSignedInUserNumberUseCase>()().value(),
        service(QStringLiteral("conversationApiClientBaseUrl")),
        service(QStringLiteral("lastConversationApiClientBaseUrl")));
}

void registerConversations(FeatureRegistration& feature)
{
    feature.forUser([](RegistrationHelper& user) {
        user.registerLazySingleton<MessageRepository>();
        user.registerLazySingleton<MessageDraftRepository>();
        user.registerLazySingleton<LastConversationDao>();
        user.registerLazySingleton<MessageAckTracker>();
        user.registerLazySingleton<ArrivingTexts>();
        user.registerLazySingleton<ConversationHistoryRepository>(conversationHistory);
        user.registerLazySingleton<PendingTextResender>();
    });

    feature.inSession<SentMessageAckHandler>(6);
    feature.inSession<IncomingMessageHandler>(7);
    feature.inSession<ForwardedMessageHandler>(8);
    feature.inSession<ServerErrorHandler>(18);
    feature.inSession<ClearOlderMessagesUseCase>(27);
    feature.inSession(28, [](ServiceContainer& services) {
        return Subscription(services.resolve<PendingTextResender>());
    });
}
