#include "feature/calls/domain/meeting_api_client.h"

#include <QJsonDocument>
#include <QJsonObject>

QString meetingIdFromToken(const QString& token)
{
    const QByteArray payload = QByteArray::fromBase64(token.section(u'.', 1, 1).toLatin1(),
        QByteArray::Base64UrlEncoding | QByteArray::OmitTrailingEquals);
    return QJsonDocument::fromJson(payload)[QStringLiteral("video")][QStringLiteral("room")]
        .toString();
}
