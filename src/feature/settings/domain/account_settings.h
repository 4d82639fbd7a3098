#pragma once

#include "core/async/clock.h"
#include "feature/settings/domain/account_settings_repository.h"

struct AccountSettingsState {
    std::optional<UserSettings> settings = {}; // from the server's last reply
    bool isBusy = false; // with a request: nothing can be changed meanwhile
    bool hasFailed = false; // to load them

    bool operator==(const AccountSettingsState&) const = default;
};

// The one copy of the switches. They are saved together, so a second one would undo what was
// changed with the first.
class AccountSettings : public KeptAlive {
    ValuePublisher<AccountSettingsState> m_state{{}};

public:
    AccountSettings(
        std::shared_ptr<AccountSettingsRepository> repository, std::shared_ptr<Clock> clock);

    const ValueStream<AccountSettingsState> state = m_state;

    // For a view that opens. Others may have changed them elsewhere.
    Task<> load();

    // After a failure.
    Task<> loadAgain();

    // Does nothing while they are busy. After a failure all is as it was.
    Task<> change(bool UserSettings::* setting, bool isOn);

private:
    Task<bool> read();

    std::shared_ptr<AccountSettingsRepository> m_repository;
    std::shared_ptr<Clock> m_clock;
    bool m_isOutdated = false; // a request failed that may have changed something
};
