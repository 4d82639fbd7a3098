#include "administration.h"

#include "company/scheme_templates.h"

#include <QJsonArray>

using namespace Qt::StringLiterals;

// Returns the groups below `parent` with their subgroups. `fill` adds fields to groups without
// subgroups.
static QJsonArray groupsBelow(const Scheme& scheme, qint64 organization, qint64 parent,
    const std::function<void(QJsonObject&, qint64 id)>& fill)
{
    QJsonArray groups;
    for (const auto& [id, unit] : scheme.units) {
        if (unit.organization != organization || unit.parent != parent)
            continue;
        QJsonObject group{{u"groupId"_s, id}, {u"name"_s, unit.name}, {u"order"_s, unit.order}};
        const auto subgroups = groupsBelow(scheme, organization, id, fill);
        if (subgroups.isEmpty())
            fill(group, id);
        else
            group[u"groups"_s] = subgroups;
        groups.append(group);
    }
    return groups;
}

static Reply organizationReply(const Company& company, const Organization& organization)
{
    std::multimap<qint64, const Account*> members; // in the order in which they joined their groups
    for (const auto& account : company.accounts) {
        if (account.unit && account.organization == organization.id)
            members.emplace(account.arrival, &account);
    }
    QHash<qint64, QJsonArray> people;
    for (const auto& [arrival, account] : members) {
        people[account->unit].append(
            QJsonObject{{u"id"_s, account->personId()}, {u"name"_s, account->firstName()},
                {u"surname"_s, account->lastName()}, {u"pseudonym"_s, QString()},
                {u"label"_s, account->name}, {u"blocked"_s, account->is(Refusal::blocked)}});
    }
    const auto addPeople
        = [&](QJsonObject& group, qint64 id) { group[u"people"_s] = people.value(id); };
    const auto groups = groupsBelow(company.scheme, organization.id, 0, addPeople);
    if (groups.isEmpty())
        return errorReply(403, notAuthorized, u"No template has been chosen"_s);
    return jsonReply({{u"id"_s, organization.id}, {u"name"_s, organization.name},
        {u"companyId"_s, organization.companyId()}, {u"groups"_s, groups}});
}

static bool isInEnglish(const Request& request)
{
    return request.headers.value("content-language") == "en";
}

static Reply templatesReply(bool inEnglish)
{
    QJsonArray templates;
    for (int id = 0; const auto& [name, paths] : schemeTemplates(inEnglish)) {
        Scheme scheme;
        for (const auto& path : paths)
            scheme.at(1, path);
        const auto groups = groupsBelow(
            scheme, 1, 0, [](QJsonObject& group, qint64) { group[u"groups"_s] = QJsonArray(); });
        templates.append(
            QJsonObject{{u"templateId"_s, ++id}, {u"templateName"_s, name}, {u"groups"_s, groups}});
    }
    return jsonReply({{u"templates"_s, templates}});
}

// Replaces the organization's groups. Allowed only while the administrator is the only person in
// them.
static Reply pickTemplate(Backend& backend, Account& admin, const Request& request)
{
    Company& company = backend.company;
    const auto& templates = schemeTemplates(isInEnglish(request));
    const auto id = jsonOf(request)[u"templateId"_s];
    const auto place = id.toInteger() - 1;
    if (!id.isNull() && (place < 0 || place >= templates.size()))
        return errorReply(404, notFound, u"There is no such template"_s);
    const bool isAlone = std::ranges::none_of(company.accounts, [&](const Account& other) {
        return &other != &admin && Company::areColleagues(admin, other);
    });
    if (!isAlone)
        return errorReply(409, rejected, u"There are people in the scheme"_s);

    company.removeScheme(admin.organization);
    const auto chosen = id.isNull() ? plainScheme(isInEnglish(request)) : templates[place];
    for (const auto& path : chosen.groups)
        company.scheme.at(admin.organization, path);
    company.moveToUnit(company.scheme.firstForPeople(admin.organization), admin);
    backend.messaging.publishScheme(admin.organization);
    return jsonReply({});
}

static Reply deleteOrganization(Backend& backend, qint64 organization)
{
    for (auto& account : backend.company.accounts) {
        // Accounts that must first move into a company belong to no organization yet.
        if (account.organization != organization || account.is(Refusal::migrationRequired))
            continue;
        backend.company.removeFromOrganization(account);
        backend.messaging.signOut(account);
    }
    backend.company.removeScheme(organization);
    backend.company.changed();
    return jsonReply({{u"status"_s, 0}});
}

void addOrganization(Backend& backend)
{
    const auto routeForMembers = [&](const QString& path,
                                     const std::function<Reply(const Account&)>& handler) {
        backend.rest.route(
            "GET", u"/web/api/ravn/v1/user/"_s + path, [&backend, handler](const Request& request) {
                const auto* caller = backend.callerOf(request);
                return caller
                    ? handler(*caller)
                    : errorReply(401, notAuthorized, u"Nobody is signed in with this token"_s);
            });
    };
    routeForMembers(u"organization"_s, [&company = backend.company](const Account& caller) {
        const auto& organization = company.organizationOf(caller);
        return jsonReply({{u"organizationName"_s, organization.name},
            {u"organizationId"_s, organization.id}, {u"isAdmin"_s, caller.isAdmin}});
    });
    routeForMembers(u"group"_s, [&scheme = backend.company.scheme](const Account& caller) {
        return jsonReply(
            {{u"parentGroupNames"_s, QJsonArray::fromStringList(scheme.pathTo(caller.unit))}});
    });

    routeForAdmins(backend, "GET", u"organization"_s,
        [&company = backend.company](const Account& admin, const Request&) {
            return organizationReply(company, company.organizationOf(admin));
        });
    routeForAdmins(backend, "DELETE", u"organization"_s, [&](const Account& admin, const Request&) {
        return deleteOrganization(backend, admin.organization);
    });
    routeForAdmins(backend, "GET", u"template"_s, [](const Account&, const Request& request) {
        return templatesReply(isInEnglish(request));
    });
    routeForAdmins(backend, "POST", u"template"_s, [&](Account& admin, const Request& request) {
        return pickTemplate(backend, admin, request);
    });
}
