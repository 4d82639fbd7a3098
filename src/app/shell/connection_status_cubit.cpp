#include "app/shell/connection_status_cubit.h"

#include "core/di/service_container.h"

ConnectionStatusCubit::ConnectionStatusCubit(QObject* parent)
    : StateHolder(true, parent)
    , m_client(services().resolve<QVClient>())
{
    m_authentication = m_client->authState.subscribe([this](QVAuthState) { update(); });
    m_connection = m_client->connectionState.subscribe([this](QVConnectionState) { update(); });
}

void ConnectionStatusCubit::update()
{
    emit(m_client->isAuthenticated());
}
