#pragma once

#include "core/api/api_http_client.h"
#include "core/messaging/installation_identity.h"
#include "feature/authentication/domain/account_migration.h"

class RestAccountMigration : public AccountMigrationRepository {
public:
    RestAccountMigration(
        ApiHttpClient http, std::shared_ptr<InstallationIdentityStore> installation)
        : m_http(std::move(http))
        , m_installation(std::move(installation))
    {
    }

    Task<ApiResult<QList<MigrationInvitation>>> getMigrationInvitations(
        quint32 qvNumber, QString password) override;
    Task<ApiResult<>> acceptMigrationInvitation(
        quint32 qvNumber, QString password, qint64 inviteId) override;

private:
    ApiHttpClient m_http;
    std::shared_ptr<InstallationIdentityStore> m_installation;
};
