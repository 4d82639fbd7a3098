#include "feature/authentication/domain/sign_in_identity.h"

#include "core/log/log.h"

#include <QRegularExpression>

using namespace Qt::StringLiterals;

SignInIdentity signInIdentityFromText(const QString& text)
{
    static const QRegularExpression number(u"^[0-9]+$"_s);
    static const QRegularExpression email(
        uR"(^(([^<>()\[\]\\.,;:\s@"]+(\.[^<>()\[\]\\.,;:\s@"]+)*)|(".+"))@)"
        uR"((([a-zA-Z0-9][a-zA-Z0-9\-]*[a-zA-Z0-9]\.)+[a-zA-Z]{2,})$)"_s);

    const QString identity = text.trimmed();
    if (number.match(identity).hasMatch())
        return {SignInIdentityType::numerical, identity};
    if (!email.match(identity).hasMatch())
        logError(u"QVNumber: Incorrect id"_s); // doesn't log the text, which may be a password
    return {SignInIdentityType::alphanumerical, identity};
}
