#include "app/shell/session_events_cubit.h"

#include "app/router/open_interlocutor.h"
#include "core/database/clear_older_messages.h"
#include "core/database/last_message_id_saver.h"
#include "core/di/service_container.h"
#include "core/messaging/disconnect_packet_handler.h"
#include "core/messaging/session_message_handlers.h"

void SessionEventsCubit::wireSessionEventHandlers()
{
    m_handlers.clear();

    // A packet reaches the handlers in this order.
    m_handlers.push_back(services().build<TrackOpenInterlocutorUseCase>()());
    m_handlers.push_back(services().build<SentMessageAckHandler>()());
    m_handlers.push_back(services().build<IncomingMessageHandler>()());
    m_handlers.push_back(services().build<ForwardedMessageHandler>()());
    m_handlers.push_back(services().build<ArchiveEntryAckHandler>()());
    m_handlers.push_back(services().build<ServerErrorHandler>()());
    m_handlers.push_back(services().build<ServerEventAckHandler>()());
    m_handlers.emplace_back(services().resolve<LastMessageIdSaver>());
    m_handlers.push_back(services().build<DisconnectPacketHandler>().watchServerDisconnect());

    m_handlers.push_back(services().build<ClearOlderMessagesUseCase>()());

    // Now nothing is missed of what came since the sign-in.
    std::ignore = services().resolve<QVClient>()->replayQueuedPackets();
}
