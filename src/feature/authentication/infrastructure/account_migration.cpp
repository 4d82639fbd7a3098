#include "feature/authentication/domain/account_migration.h"

using namespace Qt::StringLiterals;

static std::pair<QByteArray, QByteArray> basicAuthorization(
    quint32 qvNumber, const QString& password)
{
    const QString credentials = u"%1:"_s.arg(qvNumber) + password;
    return {"Authorization", "Basic " + credentials.toUtf8().toBase64()};
}

static ApiFailure typedFailure(const ApiFailure& failure)
{
    const auto* details = failure.as<HttpErrorBodyFailure>();
    switch (details ? details->status : 0) {
    case 1:
        return AccountMigrationFailure(AccountMigrationFailure::MigrationAuthorizationFailure);
    case 2:
        return AccountMigrationFailure(AccountMigrationFailure::AccountAlreadyMigratedFailure);
    case 6:
        return AccountMigrationFailure(AccountMigrationFailure::MigrationDataIncompleteFailure);
    case 7:
        return AccountMigrationFailure(AccountMigrationFailure::OrganizationAccountLimitFailure);
    default:
        return failure;
    }
}

static MigrationInvitation parseInvitation(const QJsonValue& value)
{
    const JsonFields invitation(value.toObject());
    const JsonFields inviter(invitation.object(u"invitedBy"_s));
    const JsonFields organization(invitation.object(u"organization"_s));
    const QDateTime time = QDateTime::fromString(invitation.text(u"time"_s), Qt::ISODateWithMs);
    if (!time.isValid())
        throw UnreadableReplyFailure(u"Invalid response"_s);
    return {.inviteId = invitation.integer(u"inviteId"_s),
        .inviterName = inviter.text(u"name"_s),
        .inviterNumber = inviter.text(u"qvNumber"_s),
        .organizationName = organization.text(u"name"_s),
        .time = time};
}

// The reply contains the list in one or two wrapper objects.
static QList<MigrationInvitation> parseInvitations(const QJsonObject& result)
{
    const QJsonValue inner = result.value(u"result"_s);
    const bool isWrappedTwice = inner.toObject().value(u"payload"_s).isArray();
    const JsonFields fields(isWrappedTwice ? inner.toObject() : result);
    QList<MigrationInvitation> invitations;
    for (const auto& value : fields.array(u"payload"_s))
        invitations.append(parseInvitation(value));
    return invitations;
}

Task<ApiResult<QList<MigrationInvitation>>> AccountMigrationRepository::getMigrationInvitations(
    quint32 qvNumber, QString password)
{
    const auto invitations
        = co_await m_http.send({.method = "GET",
                                   .path = {u"v1"_s, u"user"_s, u"invite"_s},
                                   .headers = {basicAuthorization(qvNumber, password)}},
            parseInvitations);
    co_return invitations.mapFailure(typedFailure);
}

Task<ApiResult<>> AccountMigrationRepository::acceptMigrationInvitation(
    quint32 qvNumber, QString password, qint64 inviteId)
{
    const auto installation = co_await m_installation->loadInstallationIdentity();
    if (!installation)
        co_return UnknownFailure();
    const ApiResult<> result = co_await m_http.send(
        {.method = "POST",
            .path = {u"v1"_s, u"user"_s, u"invite"_s, QString::number(inviteId), u"accept"_s},
            .headers = {basicAuthorization(qvNumber, password),
                {"installationID", installation->installationId.toUtf8()},
                {"uid", installation->uid.toUtf8()}}},
        ignoreResult);
    co_return result.mapFailure(typedFailure);
}
