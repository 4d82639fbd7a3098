#pragma once

#include <QtQml/qqmlregistration.h>

#include <QDateTime>
#include <QObject>

// An organization's invitation to move a private account into it.
struct MigrationInvitation {
    Q_GADGET
    QML_VALUE_TYPE(migrationInvitation)
    Q_PROPERTY(QString organizationName MEMBER organizationName)
    Q_PROPERTY(QString inviterName MEMBER inviterName)
    Q_PROPERTY(QString inviterNumber MEMBER inviterNumber)

public:
    qint64 inviteId = 0;
    QString inviterName;
    QString inviterNumber;
    QString organizationName;
    QDateTime time;

    bool operator==(const MigrationInvitation&) const = default;
};
