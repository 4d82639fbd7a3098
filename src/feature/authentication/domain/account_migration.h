#pragma once

#include "core/api/api_http_client.h"
#include "core/api/api_result.h"
#include "core/async/task.h"
#include "core/messaging/installation_identity.h"
#include "feature/authentication/domain/migration_invitation.h"

#include <QList>
#include <QObject>

// The service refused to list the invitations or to accept one.
class AccountMigrationFailure : public AppFailure {
    Q_GADGET

public:
    enum Kind {
        AccountAlreadyMigratedFailure,
        MigrationAuthorizationFailure,
        OrganizationAccountLimitFailure,
        MigrationDataIncompleteFailure,
    };
    Q_ENUM(Kind)

    AccountMigrationFailure(Kind failureKind)
        : kind(failureKind)
    {
    }

    const char* what() const noexcept override;
    std::optional<QString> message() const override;

    // After these failures the user must sign in again.
    bool endsMigration() const
    {
        return kind == AccountAlreadyMigratedFailure || kind == MigrationAuthorizationFailure;
    }

    Kind kind;
};

// Moves a private account into an organization that has invited its owner. The user has no session
// yet, so each request contains the QV number and the password.
class AccountMigrationRepository : public KeptAlive {
public:
    AccountMigrationRepository(
        ApiHttpClient http, std::shared_ptr<InstallationIdentityStore> installation)
        : m_http(std::move(http))
        , m_installation(std::move(installation))
    {
    }

    Task<ApiResult<QList<MigrationInvitation>>> getMigrationInvitations(
        quint32 qvNumber, QString password);
    Task<ApiResult<>> acceptMigrationInvitation(
        quint32 qvNumber, QString password, qint64 inviteId);

private:
    ApiHttpClient m_http;
    std::shared_ptr<InstallationIdentityStore> m_installation;
};
