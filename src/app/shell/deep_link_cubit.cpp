#include "app/shell/deep_link_cubit.h"

#include "core/di/service_container.h"

DeepLinkCubit::DeepLinkCubit(QObject* parent)
    : StateHolderBase(parent)
    , m_client(services().resolve<QVClient>())
{
}

void DeepLinkCubit::start()
{
    m_links = services().resolve<DeepLinkHolder>()->watchDeepLinks([this](const QUrl& link) {
        if (link.path().isEmpty())
            return;
        m_pending = DeepLinksWrapperAction{link.path(QUrl::FullyEncoded)};
        redirectWhenReady();
    });
    m_authentication = m_client->authState.subscribe([this](QVAuthState) { redirectWhenReady(); });
}

void DeepLinkCubit::redirectWhenReady()
{
    const QVAuthState state = m_client->authState.value();
    if (state == QVAuthState::initial || state == QVAuthState::unauthenticated)
        return; // during a sign-in
    if (const auto action = std::exchange(m_pending, std::nullopt))
        Q_EMIT effect(QVariant::fromValue(*action));
}
