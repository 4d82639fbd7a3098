#include "app/shell/connection_status_cubit.h"

#include "core/di/service_container.h"

ConnectionStatusCubit::ConnectionStatusCubit(QObject* parent)
    : StateHolder(true, parent)
{
    m_connection = services().resolve<QVClient>()->live.number.subscribe(
        [this](int number) { emit(number != 0); });
}
