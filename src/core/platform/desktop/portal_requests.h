#pragma once

#include <QDBusConnection>
#include <QUuid>

// A new name for a question to the desktop's portal, or for a session with it.
inline QString newPortalName()
{
    return QStringLiteral("orvo") + QUuid::createUuid().toString(QUuid::Id128);
}

// The object whose signal answers the question of this name. Both sides can tell it beforehand.
inline QString portalRequestPath(const QString& name)
{
    const QString client = QDBusConnection::sessionBus().baseService().mid(1).replace(u'.', u'_');
    return QStringLiteral("/org/freedesktop/portal/desktop/request/%1/%2").arg(client, name);
}
