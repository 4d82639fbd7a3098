#include "feature/calls/presentation/start_call_cubits.h"

#include "core/api/settled.h"
#include "core/di/service_container.h"

CallEntryCubit::CallEntryCubit(QObject* parent)
    : StateHolder(false, parent)
    , m_meetings(services().resolve<MeetingService>())
{
}

void CallEntryCubit::follow(Task<ApiResult<>> entry)
{
    emit(true);
    deliver(settled(std::move(entry)), this, [this](const ApiResult<>& result) {
        emit(false);
        if (!result && !result.error().as<MeetingCancelled>())
            Q_EMIT failed();
    });
}
