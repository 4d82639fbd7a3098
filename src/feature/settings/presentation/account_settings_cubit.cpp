/*
 * Passes the state of the shared settings object on to the views. Building it starts a load and
 * subscribes to changes; the methods just start work there, and results come back through the
 * subscription.
 */
#include "feature/settings/presentation/account_settings_cubit.h"

#include "core/di/service_container.h"

AccountSettingsCubit::AccountSettingsCubit(QObject* parent)
    : StateHolder({}, parent)
    , m_settings(services().resolve<AccountSettings>())
{
    std::ignore = m_settings->load();
    m_changes = m_settings->state.subscribe([this](const AccountSettingsState& account) {
        // Keeps showing the old settings while another view reloads them.
        if (account.settings || !state().account.settings)
            emit({account});
    });
}

void AccountSettingsCubit::loadAccountSettingsPage() const
{
    std::ignore = m_settings->loadAgain();
}

void AccountSettingsCubit::toggle(bool UserSettings::* setting) const
{
    // The new value is the opposite of the one that the page shows now.
    std::ignore = m_settings->change(setting, !(state().settings().*setting));
}
