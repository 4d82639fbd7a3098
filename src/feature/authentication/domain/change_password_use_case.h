#pragma once

#include "core/messaging/qv_client.h"
#include "feature/authentication/domain/company_worker.h"
#include "feature/authentication/domain/sign_in_settings_store.h"

// Gives the signed-in user another password, and replaces the old one wherever it is kept.
struct ChangePasswordUseCase {
    std::shared_ptr<QVClient> client;
    std::shared_ptr<CompanyWorkerRepository> workers;
    std::shared_ptr<SignInSettingsStore> settings;

    Task<ApiResult<>> operator()(
        this ChangePasswordUseCase self, QString oldPassword, QString newPassword);
};

// A change without an answer may have happened. The new password is stored once it has let the user
// in.
struct StoreProvenPasswordUseCase {
    std::shared_ptr<QVClient> client;
    std::shared_ptr<SignInSettingsStore> settings;

    [[nodiscard]] Subscription operator()() const
    {
        return client->provenPasswords.subscribe([settings = settings](const auto& change) {
            std::ignore = settings->replaceStoredPassword(change.former, change.password);
        });
    }
};
