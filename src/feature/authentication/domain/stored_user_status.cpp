#include "feature/authentication/domain/stored_user_status.h"

#include <QJsonDocument>
#include <QJsonObject>

using namespace Qt::StringLiterals;

static int statusCode(PresenceStatus status)
{
    switch (status) {
    case PresenceStatus::available:
        return 0;
    case PresenceStatus::beRightBack:
        return 1;
    case PresenceStatus::chatWithMe:
        return 2;
    case PresenceStatus::doNotDisturb:
        return 3;
    case PresenceStatus::invisible:
        return 4;
    case PresenceStatus::ignored:
        return 5;
    case PresenceStatus::unavailable:
        return 6;
    case PresenceStatus::aibot:
        return 7;
    case PresenceStatus::conference:
        return -1;
    }
    Q_UNREACHABLE();
}

StoredUserStatus storedUserStatusFromSelection(
    PresenceStatus status, std::optional<QString> description)
{
    return {.status = statusCode(status), .description = std::move(description)};
}

QString storedUserStatusToJson(const StoredUserStatus& status)
{
    const QJsonObject json{
        {u"status"_s, status.status},
        {u"description"_s,
            status.description ? QJsonValue(*status.description) : QJsonValue(QJsonValue::Null)},
    };
    return QString::fromUtf8(QJsonDocument(json).toJson(QJsonDocument::Compact));
}
