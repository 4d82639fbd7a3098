#pragma once

#include "core/messaging/qv_client.h"
#include "feature/authentication/domain/company_worker.h"
#include "feature/authentication/domain/sign_in_settings_store.h"

// Changes the signed-in user's password, in the stored credentials too.
struct ChangePasswordUseCase {
    std::shared_ptr<QVClient> client;
    std::shared_ptr<CompanyWorkerRepository> workers;
    std::shared_ptr<SignInSettingsStore> settings;

    Task<ApiResult<>> operator()(
        this ChangePasswordUseCase self, QString oldPassword, QString newPassword);
};

// If the reply to a password change is lost, the change may still have happened. The new password
// is stored once the server has accepted it in a login.
struct StoreProvenPasswordUseCase {
    std::shared_ptr<QVClient> client;
    std::shared_ptr<SignInSettingsStore> settings;

    [[nodiscard]] Subscription operator()() const
    {
        return client->confirmedPasswords.subscribe([settings = settings](const auto& change) {
            std::ignore = settings->replaceStoredPassword(change.former, change.password);
        });
    }
};
