#include "feature/profile/presentation/my_profile_cubit.h"

#include "core/api/settled.h"
#include "core/di/service_container.h"
#include "feature/organization/domain/own_organization.h"
#include "feature/profile/domain/wallet_repository.h"

using namespace Qt::StringLiterals;

MyProfileCubit::MyProfileCubit(QObject* parent)
    : StateHolder({}, parent)
    , m_account(services().resolve<OwnAccountRepository>())
    , m_presence(services().resolve<OwnPresence>())
    , m_profile(services().resolve<OwnProfile>())
{
    change([](auto& next) {
        next.number = QString::number(services().resolve<SignedInUser>()->number);
    });
    m_name = services().resolve<ContactDirectory>()->ownName.subscribe(
        [this](const QString& name) { change([&](auto& next) { next.name = name; }); });
    m_description = m_presence->shown.subscribe([this](const OwnStatus& own) {
        change([&](auto& next) { next.description = own.description.value_or(QString()); });
    });
    m_updates = m_profile->updates.subscribe([this](const PublicProfile& profile) {
        change([&](auto& next) { next.profile = profile; });
        loadChannels();
    });
    m_organization = services().resolve<OwnOrganization>()->organization.subscribe(
        [this](const std::optional<UserOrganization>& own) {
            change([&](auto& next) { next.isAdministrator = own && own->isAdmin; });
        });
    load();
}

void MyProfileCubit::reload()
{
    if (state().progress.isRetrying())
        return;
    change([](auto& next) { next.progress.retry(); });
    load();
}

void MyProfileCubit::load()
{
    deliver(services().build<LoadOwnDataUseCase>()(), this, [this](const ApiResult<OwnData>& own) {
        change([&](auto& next) {
            next.progress.end(own.has_value());
            if (own) {
                next.profile = own->profile;
                next.channels = own->channels;
            }
        });
    });
    deliver(settled(m_account->fetchOwnGroupNames(), "Failed to get the own groups"), this,
        [this](const ApiResult<QStringList>& names) {
            if (names)
                change([&](auto& next) { next.groupPath = names->join(u" / "_s); });
        });
    auto wallet = services().resolve<WalletRepository>()->isWalletActive(state().number);
    deliver(settled(std::move(wallet), "Failed to get the wallet's status"), this,
        [this](const ApiResult<bool>& isActive) {
            if (isActive)
                change([&](auto& next) { next.isWalletActive = *isActive; });
        });
}

void MyProfileCubit::loadChannels()
{
    deliver(settled(m_account->fetchUserChannels(), "Failed to get the user's channels"), this,
        [this](const ApiResult<UserChannels>& channels) {
            if (channels)
                change([&](auto& next) { next.channels = *channels; });
        });
}
