#pragma once

#include "core/async/clock.h"
#include "feature/settings/domain/account_settings_repository.h"

struct AccountSettingsState {
    std::optional<UserSettings> settings = {}; // from the server's last reply
    bool isBusy = false; // a request is pending, so nothing can be changed
    bool hasFailed = false; // the settings couldn't be loaded

    bool operator==(const AccountSettingsState&) const = default;
};

// The settings of the account, shared by all views. They are saved together, so two changes at the
// same time would undo each other.
class AccountSettings : public KeptAlive {
    ValuePublisher<AccountSettingsState> m_state{{}};

public:
    AccountSettings(
        std::shared_ptr<AccountSettingsRepository> repository, std::shared_ptr<Clock> clock);

    const ValueStream<AccountSettingsState> state = m_state;

    // Called when a view opens, because the settings may have been changed on another device.
    Task<> load();

    // Repeats load() after a failure.
    Task<> loadAgain();

    // Does nothing while `isBusy` is set. If the change can't be saved, the settings stay as they
    // were.
    Task<> change(bool UserSettings::* setting, bool isOn);

private:
    Task<bool> read();

    std::shared_ptr<AccountSettingsRepository> m_repository;
    std::shared_ptr<Clock> m_clock;
};
