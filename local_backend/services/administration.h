#pragma once

#include "services.h"

// Requests to the organization service that only administrators may make. The paths continue its
// address, or that of a group or person of the administrator's organization.

using AdminAnswer = std::function<Reply(Account& admin, const Request& request)>;
void routeForAdmins(
    Backend& backend, const QByteArray& method, const QString& path, const AdminAnswer& answer);

using GroupAnswer = std::function<Reply(Account& admin, Unit& group, const Request& request)>;
void routeForGroup(
    Backend& backend, const QByteArray& method, const QString& path, const GroupAnswer& answer);

using PersonAnswer = std::function<Reply(Account& admin, Account& person, const Request& request)>;
void routeForPerson(
    Backend& backend, const QByteArray& method, const QString& path, const PersonAnswer& answer);

QJsonObject jsonOf(const Request& request);

// The groups that somebody may contact, as entries of the service and back. Nothing when an entry
// means no group of the organization.
QJsonArray entriesOf(const QList<qint64>& groups);
std::optional<QList<qint64>> groupsOf(
    const QJsonValue& entries, const Scheme& scheme, qint64 organization);

// A group holds people or subgroups, never both.
Reply holdsSubgroups();
