#include "administration.h"

#include <QJsonArray>

using namespace Qt::StringLiterals;

static QStringList wrongFieldsOf(const QJsonObject& person)
{
    static const std::pair<QString, QString> patterns[]{
        {u"name"_s, u".*\\S.*"_s}, {u"email"_s, u".+@.+"_s}, {u"phone"_s, u"\\+\\d{5,18}"_s}};
    QStringList wrong;
    for (const auto& [name, pattern] : patterns) {
        const QRegularExpression whole(QRegularExpression::anchoredPattern(pattern));
        if (!whole.match(person[name].toString()).hasMatch())
            wrong.append(name);
    }
    return wrong;
}

// Returns the fields that all users can see.
static QJsonObject directoryPart(const QJsonObject& person)
{
    return {{u"name"_s, person[u"name"_s]}, {u"surname"_s, person[u"surname"_s]},
        {u"gender"_s, person[u"gender"_s]}};
}

// Returns false and changes nothing if `rights` contains an unknown group.
static bool changeRights(const Scheme& scheme, Account& person, const QJsonObject& rights)
{
    const auto contactableGroups = groupsOf(rights[u"permissions"_s], scheme, person.organization);
    if (!contactableGroups)
        return false;
    person.isAdmin = rights[u"isAdmin"_s].toBool();
    person.contactableGroups = person.isAdmin ? QList<qint64>() : *contactableGroups;
    return true;
}

static Reply addPerson(Backend& backend, const Unit& group, const QJsonObject& fields)
{
    Company& company = backend.company;
    const auto email = fields[u"email"_s].toString();
    const auto wrong = wrongFieldsOf(fields);
    if (company.scheme.hasSubgroups(group.id))
        return refusalForSubgroups();
    if (!wrong.isEmpty()) {
        return errorReply(400, invalidData, u"Invalid fields"_s,
            {{u"appStatus"_s, 1}, {u"invalidFields"_s, QJsonArray::fromStringList(wrong)}});
    }
    if (company.isInUse(email))
        return errorReply(400, rejected, u"The address is in use"_s, {{u"appStatus"_s, 4}});
    if (backend.packages.freeAccounts(group.organization) == 0)
        return errorReply(409, rejected, u"No free account"_s, {{u"appStatus"_s, 13}});
    Account person{.organization = group.organization};
    if (!changeRights(company.scheme, person, fields))
        return errorReply(400, invalidData, u"There is no such group"_s);

    person.email = email;
    person.phone = fields[u"phone"_s].toString();
    person.profession = fields[u"profession"_s].toString();
    person.changeDirectoryEntry(directoryPart(fields));
    person.changeDirectoryEntry({{u"phone"_s, person.phone}});
    person.refusal = int(Refusal::termsNotAccepted);
    person.isActive = false;
    auto& account = company.addAccount(person);
    company.moveToUnit(group.id, account);
    backend.outbox.send(email,
        u"%1 uses Orvo. Sign in with the number %2 and the temporary password %3"_s.arg(
            company.organizationOf(account).name, QString::number(account.number),
            company.renewPassword(account)));
    backend.messaging.publishScheme(group.organization);
    return jsonReply({{u"id"_s, account.personId()}});
}

// Only accounts without an organization can be invited.
static Reply invite(
    Backend& backend, const Account& admin, const Unit& group, const QString& number)
{
    Company& company = backend.company;
    if (company.scheme.hasSubgroups(group.id))
        return refusalForSubgroups();
    const auto* receiver = company.find(number.toUInt());
    if (!receiver)
        return errorReply(404, notFound, u"There is no such number"_s);
    if (receiver->is(Refusal::deleted))
        return errorReply(409, invalidData, u"The account is deleted"_s, {{u"appStatus"_s, 17}});
    if (!receiver->is(Refusal::migrationRequired)) {
        return errorReply(
            409, invalidData, u"Already in an organization"_s, {{u"appStatus"_s, 16}});
    }
    if (backend.packages.freeAccounts(group.organization) == 0)
        return errorReply(409, limitReached, u"No free account"_s);
    company.invite(admin, *receiver, group);
    return jsonReply({});
}

static Reply personReply(const Account& person, const Unit& group)
{
    const QJsonArray administers{
        QJsonObject{{u"type"_s, u"WRITE_ALL"_s}}, QJsonObject{{u"type"_s, u"READ_ALL"_s}}};
    return jsonReply({
        {u"status"_s, person.refusal},
        {u"personId"_s, person.personId()},
        {u"qvNumber"_s, QString::number(person.number)},
        {u"name"_s, person.firstName()},
        {u"surname"_s, person.lastName()},
        {u"profession"_s, person.profession},
        {u"gender"_s, person.gender()},
        {u"email"_s, person.email},
        {u"phone"_s, person.phone.isEmpty() ? QJsonValue() : QJsonValue(person.phone)},
        {u"active"_s, person.isActive},
        {u"permissions"_s, person.isAdmin ? administers : entriesOf(person.contactableGroups)},
        {u"group"_s, QJsonObject{{u"id"_s, group.id}, {u"name"_s, group.name}}},
        {u"pseudonym"_s, QJsonValue()},
    });
}

void addOrganizationPeople(Backend& backend)
{
    Company& company = backend.company;
    routeForGroup(backend, "POST", u"/person"_s,
        [&](const Account&, const Unit& group, const Request& request) {
            return addPerson(backend, group, jsonOf(request));
        });
    routeForGroup(backend, "POST", u"/invite/(\\d+)"_s,
        [&](const Account& admin, const Unit& group, const Request& request) {
            return invite(backend, admin, group, request.parts[1]);
        });

    routeForPerson(backend, "GET", {}, [&](const Account&, const Account& person, const Request&) {
        return personReply(person, *company.scheme.find(person.unit));
    });
    routeForPerson(
        backend, "PATCH", {}, [&](const Account&, Account& person, const Request& request) {
            const auto fields = jsonOf(request);
            if (fields[u"name"_s].toString().trimmed().isEmpty())
                return errorReply(400, invalidData, u"People need a name"_s);
            person.profession = fields[u"profession"_s].toString();
            person.changeDirectoryEntry(directoryPart(fields));
            backend.messaging.publishVersions(person);
            backend.messaging.publishScheme(person.organization);
            return jsonReply({});
        });
    routeForPerson(backend, "PUT", u"/permissions"_s,
        [&](const Account& admin, Account& person, const Request& request) {
            const auto rights = jsonOf(request);
            if (&person == &admin && !rights[u"isAdmin"_s].toBool())
                return errorReply(403, notAuthorized, u"Another administrator can do this"_s);
            if (!changeRights(company.scheme, person, rights))
                return errorReply(400, invalidData, u"There is no such group"_s);
            backend.messaging.publishScheme(person.organization);
            return jsonReply({});
        });
    routeForPerson(
        backend, "DELETE", {}, [&](const Account& admin, Account& person, const Request&) {
            if (&person == &admin)
                return errorReply(403, notAuthorized, u"Another administrator can do this"_s);
            company.removeFromOrganization(person);
            backend.messaging.signOut(person);
            backend.messaging.publishScheme(person.organization);
            return jsonReply({});
        });
    routeForPerson(
        backend, "POST", u"/resetPassword"_s, [&](const Account&, Account& person, const Request&) {
            backend.outbox.send(
                person.phone, u"Your temporary password is "_s + company.renewPassword(person));
            return jsonReply({});
        });
}
