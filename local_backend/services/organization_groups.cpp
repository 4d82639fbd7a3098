#include "administration.h"

#include <QJsonArray>

using namespace Qt::StringLiterals;

// Routes for the groups of an organization's scheme and their contact rights.

static Reply blankName()
{
    return errorReply(400, invalidData, u"A group needs a name"_s);
}

static Reply addGroup(Backend& backend, const Account& admin, qint64 parent, const Request& request)
{
    const auto name = jsonOf(request)[u"name"_s].toString();
    if (name.trimmed().isEmpty())
        return blankName();
    const auto& group = backend.company.scheme.add(admin.organization, name, parent);
    backend.messaging.publishScheme(admin.organization);
    QJsonObject added{
        {u"groupId"_s, group.id}, {u"name"_s, group.name}, {u"ordinalNumber"_s, group.order}};
    if (parent)
        added[u"parentGroupId"_s] = parent;
    return jsonReply(added);
}

static Reply permissionsReply(const Unit& group)
{
    const QJsonArray everybody{
        QJsonObject{{u"type"_s, u"READ_ALL"_s}, {u"targetGroupId"_s, group.id}}};
    return jsonReply(
        {{u"payload"_s, group.mayContactAll ? everybody : entriesOf(group.contactableGroups)}});
}

void addOrganizationGroups(Backend& backend)
{
    Company& company = backend.company;
    const auto hasPeople = [&](const Unit& group) {
        return std::ranges::find(company.accounts, group.id, &Account::unit)
            != company.accounts.end();
    };

    routeForAdmins(backend, "POST", u"organization/group"_s,
        [&](const Account& admin, const Request& request) {
            return addGroup(backend, admin, 0, request);
        });
    routeForGroup(backend, "POST", {},
        [=, &backend](const Account& admin, const Unit& parent, const Request& request) {
            return hasPeople(parent)
                ? errorReply(409, rejected, u"Subgroups can't stand in a group with people"_s)
                : addGroup(backend, admin, parent.id, request);
        });
    routeForGroup(backend, "PATCH", {}, [&](const Account&, Unit& group, const Request& request) {
        const auto name = jsonOf(request)[u"name"_s].toString();
        if (name.trimmed().isEmpty())
            return blankName();
        group.name = name;
        backend.messaging.publishScheme(group.organization);
        return jsonReply({});
    });
    routeForGroup(backend, "DELETE", {},
        [=, &backend, &company](const Account& admin, const Unit& group, const Request&) {
            if (hasPeople(group) || company.scheme.hasSubgroups(group.id))
                return errorReply(409, rejected, u"The group isn't empty"_s);
            company.removeUnit(group.id);
            backend.messaging.publishScheme(admin.organization);
            return jsonReply({});
        });

    routeForGroup(backend, "GET", u"/permissions"_s,
        [](const Account&, const Unit& group, const Request&) { return permissionsReply(group); });
    routeForGroup(backend, "PUT", u"/permissions"_s,
        [&](const Account&, Unit& group, const Request& request) {
            const auto fields = jsonOf(request);
            const auto contactableGroups
                = groupsOf(fields[u"permissions"_s], company.scheme, group.organization);
            if (!contactableGroups)
                return errorReply(400, invalidData, u"There is no such group"_s);
            group.mayContactAll = fields[u"readAll"_s].toBool();
            group.contactableGroups = group.mayContactAll ? QList<qint64>() : *contactableGroups;
            backend.messaging.publishScheme(group.organization);
            return permissionsReply(group);
        });

    routeForGroup(backend, "PUT", u"/person/(\\d+)"_s,
        [&](const Account& admin, const Unit& group, const Request& request) {
            auto* person = company.findPerson(request.parts[1].toLongLong());
            if (!person || !Company::areColleagues(admin, *person))
                return errorReply(404, notFound, u"There is no such person"_s);
            if (company.scheme.hasSubgroups(group.id))
                return refusalForSubgroups();
            company.moveToUnit(group.id, *person);
            backend.messaging.publishScheme(group.organization);
            return jsonReply({{u"groupId"_s, group.id}, {u"personId"_s, person->personId()}});
        });
}
