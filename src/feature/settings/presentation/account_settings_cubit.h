/*
 * Defines what the page of account settings can read and do. The page state wraps the state of the
 * shared settings object and derives the switches and the progress from it on reading, so there is
 * no second copy to keep up to date. The toggles all go through one private method that takes a
 * pointer to the field.
 */
#pragma once

#include "core/state/state_holder.h"
#include "core/ui/notices/load_progress.h"
#include "core/ui/validation/input_value.h"
#include "feature/settings/domain/account_settings.h"

#include <QtQml/qqmlregistration.h>

struct AccountSettingsPageState {
    Q_GADGET
    QML_VALUE_TYPE(accountSettingsPageState)
    Q_PROPERTY(LoadProgress progress READ progress)
    Q_PROPERTY(bool isProfilePublic READ isProfilePublic)
    Q_PROPERTY(bool isStatusPublic READ isStatusPublic)
    // Always true, because an account requires this consent.
    Q_PROPERTY(BoolInput requiredConsent READ requiredConsent)
    Q_PROPERTY(BoolInput commercialConsent READ commercialConsent)

public:
    AccountSettingsState account;

    // Before the first load there are no settings, so the properties read the defaults of
    // `UserSettings`.
    UserSettings settings() const { return account.settings.value_or(UserSettings()); }
    LoadProgress progress() const
    {
        LoadProgress shown;
        // Without settings and without a failure, the progress stays as built. Settings that are
        // there count as a success even if `hasFailed` is set; a failure without settings ends the
        // progress as failed. A busy state after a failure is then shown as a retry.
        if (account.settings || account.hasFailed)
            shown.end(account.settings.has_value());
        if (account.hasFailed && account.isBusy)
            shown.retry();
        return shown;
    }
    bool isProfilePublic() const { return settings().privacy; }
    bool isStatusPublic() const { return settings().readStatus; }
    static BoolInput requiredConsent() { return BoolInput::required(true); }
    BoolInput commercialConsent() const
    {
        return BoolInput::optional(settings().commercialConsent);
    }

    bool operator==(const AccountSettingsPageState&) const = default;
};

// The settings of the account. They are loaded when a view opens, and each change is saved at once.
class AccountSettingsCubit : public StateHolder<AccountSettingsPageState> {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(AccountSettingsPageState state READ state NOTIFY stateChanged)

public:
    explicit AccountSettingsCubit(QObject* parent = nullptr);

    // Loads the settings again after a failure.
    Q_INVOKABLE void loadAccountSettingsPage() const;

    Q_INVOKABLE void togglePrivacySetting() const { toggle(&UserSettings::privacy); }
    Q_INVOKABLE void toggleReadStatusSetting() const { toggle(&UserSettings::readStatus); }
    Q_INVOKABLE void toggleCommercialConsent() const { toggle(&UserSettings::commercialConsent); }

private:
    void toggle(bool UserSettings::* setting) const;

    std::shared_ptr<AccountSettings> m_settings;
    // Declared after `m_settings`, so it is destroyed first, while the settings object is still
    // held.
    Subscription m_changes;
};
