#pragma once

#include <QDBusConnection>
#include <QUuid>

// Returns a new token for a request to the desktop's portal, or for a session with it.
inline QString newPortalToken()
{
    return QStringLiteral("orvo") + QUuid::createUuid().toString(QUuid::Id128);
}

// Returns the D-Bus path of the request with this token. The portal sends the response as a signal
// of that object, so the program can subscribe before it sends the request.
inline QString portalRequestPath(const QString& token)
{
    const QString client = QDBusConnection::sessionBus().baseService().mid(1).replace(u'.', u'_');
    return QStringLiteral("/org/freedesktop/portal/desktop/request/%1/%2").arg(client, token);
}
