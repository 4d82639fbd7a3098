#pragma once

#include <QObject>

// Sets the environment variable TZ to the system's time zone. Without TZ the C library checks the
// system's files at every conversion to local time, which takes most of the time when many messages
// are shown. Must be called before other threads are started.
void setTimeZoneVariable(const QString& zoneFile = QStringLiteral("/etc/localtime"));

// Updates TZ when the system's time zone changes, as long as `owner` exists.
void followLocalTimeZone(
    QObject* owner, const QString& zoneFile = QStringLiteral("/etc/localtime"));
