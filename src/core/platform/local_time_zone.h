#pragma once

#include <QObject>

// While the environment names no time zone, the C library looks into the system's files again for
// every conversion to local time. With many messages that is most of the work, so Orvo names the
// system's zone itself. Called before there are threads.
void nameLocalTimeZone(const QString& systemZone = QStringLiteral("/etc/localtime"));

// Goes on with the new zone when the system's one changes, while `owner` lives.
void followLocalTimeZone(
    QObject* owner, const QString& systemZone = QStringLiteral("/etc/localtime"));
