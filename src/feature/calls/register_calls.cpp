#include "core/api/api_http_client.h"
#include "core/di/feature_registration.h"
#include "core/messaging/packet_exchange.h"
#include "core/messaging/server_clock.h"
#include "core/platform/mobile_platform.h"
#include "feature/calls/domain/call_sounds.h"
#include "feature/calls/domain/caller_names.h"
#include "feature/calls/domain/current_calls.h"
#include "feature/calls/domain/incoming_calls.h"
#include "feature/calls/domain/stay_awake_in_calls.h"
#include "feature/calls/domain/stop_camera_when_hidden.h"
#include "feature/calls/infrastructure/call_devices.h"
#include "feature/calls/infrastructure/call_screen_share.h"
#include "feature/calls/infrastructure/media_call_rooms.h"
#include "feature/calls/infrastructure/rest_meetings.h"

using namespace Qt::StringLiterals;
using namespace std::chrono_literals;

static Subscription followSignals(ServiceContainer& services)
{
    const auto known = services.resolve<KnownMeetings>();
    const auto client = services.resolve<QVClient>();
    const auto comparison = [=, clock = services.resolve<Clock>()] {
        known->beginComparison();
        return afterReplies(client, clock, 10s, [=] {
            // After a timeout the next connection begins a new comparison.
            if (client->pingPongState.value() != QVPingPongState::pongTimeout)
                known->endComparison();
        });
    };
    return {
        client->live.number.subscribe([=, running = Subscription()](int connection) mutable {
            running = connection == 0 ? Subscription() : comparison();
        }),
        client->incomingPackets.subscribe([known](const ServerPacket& packet) {
            const auto* event = std::get_if<QVServerEventGenericMessage>(&packet);
            if (const auto signal = event ? callSignalFromEvent(*event) : std::nullopt)
                known->apply(*signal);
        }),
    };
}

void registerCalls(FeatureRegistration& feature)
{
    feature.forUser([](RegistrationHelper& user) {
        user.registerLazySingleton<KnownMeetings>();
        user.registerLazySingleton<MeetingApiClient>([](ServiceContainer& services) {
            return std::make_shared<RestMeetings>(apiHttpClient(services,
                u"meetingApiClientBaseUrl"_s, ApiHeader::authorization | ApiHeader::accept));
        });
        user.registerLazySingleton<CallRooms>([](ServiceContainer& services) {
            return std::make_shared<MediaCallRooms>(
                services.resolveNamed<QString>(u"liveKitWebSocketUrl"_s));
        });
        user.registerLazySingleton<MeetingService>(
            [](ServiceContainer& services) {
                return std::make_shared<MeetingService>(services.resolve<KnownMeetings>(),
                    services.resolve<MeetingApiClient>(), services.resolve<CallRooms>(),
                    services.resolve<ServerClock>());
            },
            {}, [](MeetingService& service) { service.leaveMeeting(); });
        user.registerLazySingleton<CallerNames>();
        user.registerLazySingleton<ConversationCalls, CurrentCalls>();
        user.registerLazySingleton<IncomingCalls>();
        user.registerLazySingleton<MeetingDeviceService, CallDevices>();
        user.registerLazySingleton<ScreenShareService, CallScreenShare>();
    });

    feature.inSession(SessionStep::calls,
        [](ServiceContainer& services) { return Subscription(services.resolve<CallerNames>()); });
    feature.inSession(SessionStep::calls, followSignals);
    feature.inSession(SessionStep::calls, [](ServiceContainer& services) {
        const auto calls = services.resolve<IncomingCalls>();
        return Subscription(std::shared_ptr<void>(nullptr, [calls](void*) { calls->closeAll(); }));
    });
    feature.inSession(SessionStep::calls, [](ServiceContainer& services) {
        return Subscription(services.resolve<MeetingDeviceService>());
    });
    feature.inSession<PlayCallEndSoundUseCase>(SessionStep::calls);
    feature.inSession<DialingSoundHandler>(SessionStep::calls);
    feature.inSession<StayAwakeInCallsUseCase>(SessionStep::calls);
    if (isMobilePlatform())
        feature.inSession<StopCameraWhenHiddenUseCase>(SessionStep::calls);
}
