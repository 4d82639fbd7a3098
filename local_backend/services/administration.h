#pragma once

#include "services.h"

// The routeFor…() functions add routes of the organization service that only administrators may
// use. `path` is appended to the path of the service, of a group or of a person. The group or
// person must belong to the administrator's organization.

using AdminHandler = std::function<Reply(Account& admin, const Request& request)>;
void routeForAdmins(
    Backend& backend, const QByteArray& method, const QString& path, const AdminHandler& handler);

using GroupHandler = std::function<Reply(Account& admin, Unit& group, const Request& request)>;
void routeForGroup(
    Backend& backend, const QByteArray& method, const QString& path, const GroupHandler& handler);

using PersonHandler = std::function<Reply(Account& admin, Account& person, const Request& request)>;
void routeForPerson(
    Backend& backend, const QByteArray& method, const QString& path, const PersonHandler& handler);

QJsonObject jsonOf(const Request& request);

// These functions convert the groups that a person or group may contact to the service's JSON, and
// back. groupsOf() returns null if an entry isn't a group of the organization.
QJsonArray entriesOf(const QList<qint64>& groups);
std::optional<QList<qint64>> groupsOf(
    const QJsonValue& entries, const Scheme& scheme, qint64 organization);

// The reply to an attempt to put a person into a group with subgroups.
Reply refusalForSubgroups();
