#include "feature/settings/domain/account_settings.h"

#include "core/api/settled.h"
#include "core/async/race.h"

using namespace std::chrono_literals;

AccountSettings::AccountSettings(
    std::shared_ptr<AccountSettingsRepository> repository, std::shared_ptr<Clock> clock)
    : m_repository(std::move(repository))
    , m_clock(std::move(clock))
{
}

// Loads the settings. If that fails, keeps the old settings and returns false.
Task<bool> AccountSettings::read()
{
    const auto loaded = co_await settled(m_repository->load(), "Failed to get settings");
    if (!loaded)
        co_return false;
    m_state.set({.settings = *loaded, .isBusy = true});
    co_return true;
}

Task<> AccountSettings::load()
{
    if (state.value().isBusy)
        co_return;
    m_state.set({.isBusy = true}); // hides the old settings, which may be outdated
    if (co_await read())
        m_state.set({.settings = state.value().settings});
    else
        m_state.set({.hasFailed = true});
}

Task<> AccountSettings::loadAgain()
{
    if (state.value().isBusy || !state.value().hasFailed)
        co_return;
    m_state.set({.isBusy = true, .hasFailed = true});
    const QDateTime begin = m_clock->now();
    if (co_await read()) {
        m_state.set({.settings = state.value().settings});
        co_return;
    }
    // After a quick failure, waits until a second has passed, so that the user notices the attempt.
    const std::chrono::milliseconds passed(begin.msecsTo(m_clock->now()));
    if (passed < 1s)
        co_await waitFor(m_clock, 1s - passed);
    m_state.set({.hasFailed = true});
}

Task<> AccountSettings::change(bool UserSettings::* setting, bool isOn)
{
    if (state.value().isBusy)
        co_return;
    m_state.set({.settings = state.value().settings, .isBusy = true});
    if (co_await read()) { // another device may have changed the other settings
        UserSettings changed = *state.value().settings;
        changed.*setting = isOn;
        const auto saved = co_await settled(
            m_repository->save(changed), "Failed to update setting, rolling back");
        if (saved)
            m_state.set({.settings = *saved, .isBusy = true});
    }
    const auto& settings = state.value().settings;
    m_state.set({.settings = settings, .hasFailed = !settings});
}
