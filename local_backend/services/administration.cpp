/*
 * Holds what the administrators' services share: routes with access checks, and conversions
 * between JSON and groups. The checks are nested: routeForGroup() and routeForPerson() wrap their
 * handler in another one for routeForAdmins(), so a request passes the token check, the
 * administrator check and the organization check before the handler runs. Handlers therefore get
 * references that need no further null check.
 */
#include "administration.h"

#include <QJsonArray>
#include <QJsonDocument>

using namespace Qt::StringLiterals;

void routeForAdmins(
    Backend& backend, const QByteArray& method, const QString& path, const AdminHandler& handler)
{
    // The handler is captured by value because it is called after this function has returned;
    // `backend` is a reference and must outlive the routes.
    backend.rest.route(
        method, u"/web/api/ravn/v1/"_s + path, [&backend, handler](const Request& request) {
            auto* caller = backend.callerOf(request);
            if (!caller)
                return errorReply(401, notAuthorized, u"Nobody is signed in with this token"_s);
            if (!caller->isAdmin)
                return errorReply(403, notAuthorized, u"Only administrators may do this"_s);
            return handler(*caller, request);
        });
}

// The group's id is parts[0], so whatever `path` captures starts at parts[1]. With the path
// "/x/(\\d+)", a request for group/7/x/9 has "7" and "9".
void routeForGroup(
    Backend& backend, const QByteArray& method, const QString& path, const GroupHandler& handler)
{
    routeForAdmins(backend, method, u"organization/group/(\\d+)"_s + path,
        [&scheme = backend.company.scheme, handler](Account& admin, const Request& request) {
            auto* group = scheme.find(request.parts[0].toLongLong());
            // A group of another organization gets the same 404 as one that doesn't exist.
            return group && group->organization == admin.organization
                ? handler(admin, *group, request)
                : errorReply(404, notFound, u"There is no such group"_s);
        });
}

// Works like routeForGroup(): the person's id takes parts[0], and captures of `path` follow it.
void routeForPerson(
    Backend& backend, const QByteArray& method, const QString& path, const PersonHandler& handler)
{
    routeForAdmins(backend, method, u"organization/person/(\\d+)"_s + path,
        [&company = backend.company, handler](Account& admin, const Request& request) {
            auto* person = company.findPerson(request.parts[0].toLongLong());
            return person && Company::areColleagues(admin, *person)
                ? handler(admin, *person, request)
                : errorReply(404, notFound, u"There is no such person"_s);
        });
}

// Invalid JSON, or JSON that isn't an object, gives an empty object, so handlers see missing
// fields rather than an error.
QJsonObject jsonOf(const Request& request)
{
    return QJsonDocument::fromJson(request.body).object();
}

QJsonArray entriesOf(const QList<qint64>& groups)
{
    QJsonArray entries;
    for (const auto id : groups)
        entries.append(QJsonObject{{u"type"_s, u"READ_UNIT"_s}, {u"targetGroupId"_s, id}});
    return entries;
}

std::optional<QList<qint64>> groupsOf(
    const QJsonValue& entries, const Scheme& scheme, qint64 organization)
{
    QList<qint64> groups;
    // A value that isn't an array counts as an empty one, which gives an empty list and not null.
    // One bad entry rejects the whole list, so callers don't get a part of it. Order and
    // duplicates are kept.
    for (const auto& entry : entries.toArray()) {
        const auto* group = scheme.find(entry[u"targetGroupId"_s].toInteger());
        if (!group || group->organization != organization || entry[u"type"_s] != u"READ_UNIT"_s)
            return std::nullopt;
        groups.append(group->id);
    }
    return groups;
}

Reply refusalForSubgroups()
{
    return errorReply(409, rejected, u"People can't stand in a group with subgroups"_s);
}
