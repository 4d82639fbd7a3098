#include "app/shell/session_events_cubit.h"

#include "app/router/open_interlocutor.h"
#include "core/di/service_container.h"

void SessionEventsCubit::wireSessionEventHandlers()
{
    m_handlers.clear();

    // A packet reaches the handlers in this order.
    m_handlers.push_back(services().build<TrackOpenInterlocutorUseCase>()());
}
