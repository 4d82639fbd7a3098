/*
 * Loads the company's scheme and the templates from which one can be picked, and removes the
 * organization. The replies are trees of groups, which recursive readers turn into SchemeGroups.
 * The company's groups keep the service's ids and people, while a template's groups are numbered
 * here and filled with sample people.
 */
#include "feature/organization/domain/organization_scheme_repository.h"

#include "core/api/json_fields.h"

#include <QCoreApplication>
#include <QRandomGenerator>

using namespace Qt::StringLiterals;

namespace {
// Provides the translation context for the sample person's name.
struct SchemeTemplates {
    Q_DECLARE_TR_FUNCTIONS(SchemeTemplates)
};
}

static SchemePerson readSchemePerson(const QJsonValue& entry)
{
    const JsonFields fields(entry.toObject());
    return {
        .id = fields.integer(u"id"_s),
        .name = fields.text(u"name"_s),
        .surname = fields.text(u"surname"_s),
        .pseudonym = fields.text(u"pseudonym"_s),
        .label = fields.text(u"label"_s),
        .blocked = entry[u"blocked"_s].toBool(),
    };
}

// Reads one level of the tree and calls itself for the level below. A missing or empty "groups"
// array ends the recursion.
static SchemeGroups readGroups(const QJsonArray& entries)
{
    SchemeGroups groups;
    groups.reserve(size_t(entries.size()));
    for (const QJsonValue entry : entries) {
        const JsonFields fields(entry.toObject());
        SchemeGroup group{.id = fields.integer(u"groupId"_s), .name = fields.text(u"name"_s)};
        group.groups = readGroups(entry[u"groups"_s].toArray());
        // Only groups without subgroups get people. If an entry has both subgroups and people, its
        // people are left out.
        if (group.groups.empty()) {
            const QJsonArray people = entry[u"people"_s].toArray();
            group.people.reserve(size_t(people.size()));
            for (const QJsonValue person : people)
                group.people.push_back(readSchemePerson(person));
        }
        groups.push_back(std::move(group));
    }
    return groups;
}

static CompanyScheme readScheme(const QJsonObject& result)
{
    const JsonFields fields(result);
    return {.info = {.id = fields.integer(u"id"_s),
                .name = fields.text(u"name"_s),
                .companyId = fields.text(u"companyId"_s)},
        .groups = readGroups(fields.array(u"groups"_s))};
}

// Fills a template's groups, to show where people will be.
static std::vector<SchemePerson> samplePeople()
{
    // The upper bound is exclusive, so a group gets 1 to 4 people.
    const int count = QRandomGenerator::global()->bounded(1, 5);
    std::vector<SchemePerson> people;
    people.reserve(size_t(count));
    for (int i = 0; i < count; ++i) {
        // These ids start from 0 in each group, so they identify a person only within the group.
        people.push_back({.id = i,
            .name = SchemeTemplates::tr("Jane", "sample person"),
            .surname = SchemeTemplates::tr("Doe", "sample person")});
    }
    return people;
}

// The ids of a template's groups may not be unique and are never sent, so the groups are numbered
// here.
static SchemeGroups readTemplateGroups(const QJsonArray& entries, qint64& count)
{
    SchemeGroups groups;
    groups.reserve(size_t(entries.size()));
    for (const QJsonValue entry : entries) {
        const JsonFields fields(entry.toObject());
        // The counter is shared by the whole recursion, and a group is numbered before its
        // subgroups. A first group with two subgroups gets 1, its subgroups get 2 and 3, and the
        // next group at the top gets 4.
        SchemeGroup group{.id = ++count, .name = fields.text(u"name"_s)};
        group.groups = readTemplateGroups(fields.array(u"groups"_s), count);
        // As in the company's scheme, people appear only in groups without subgroups.
        if (group.groups.empty())
            group.people = samplePeople();
        groups.push_back(std::move(group));
    }
    return groups;
}

static std::vector<SchemeTemplate> readTemplates(const QJsonObject& result)
{
    const QJsonArray entries = JsonFields(result).array(u"templates"_s);
    std::vector<SchemeTemplate> templates;
    templates.reserve(size_t(entries.size()));
    for (const QJsonValue entry : entries) {
        const JsonFields fields(entry.toObject());
        // Starts again for each template, so the ids are unique within one template but repeat
        // between templates.
        qint64 groups = 0;
        templates.push_back({.id = fields.integer(u"templateId"_s),
            .name = fields.text(u"templateName"_s),
            .scheme = OrganizationScheme(readTemplateGroups(fields.array(u"groups"_s), groups))});
    }
    return templates;
}

Task<ApiResult<CompanyScheme>> OrganizationSchemeRepository::getOrganizationScheme(
    WhenOffline whenOffline)
{
    // The caller decides through whenOffline what happens to this request without a connection.
    // The other requests here leave it at the default.
    co_return co_await m_http.send(
        {.method = "GET", .path = {u"v1"_s, u"organization"_s}, .whenOffline = whenOffline},
        readScheme);
}

Task<ApiResult<std::vector<SchemeTemplate>>> OrganizationSchemeRepository::getSchemeTemplates()
{
    co_return co_await m_http.send(
        {.method = "GET", .path = {u"v1"_s, u"template"_s}}, readTemplates);
}

Task<ApiResult<>> OrganizationSchemeRepository::pickSchemeTemplate(std::optional<qint64> templateId)
{
    // Without a template the field is still sent, as an explicit JSON null.
    const QJsonObject choice{
        {u"templateId"_s, templateId ? QJsonValue(*templateId) : QJsonValue()}};
    co_return (
        co_await m_http.send({.method = "POST", .path = {u"v1"_s, u"template"_s}, .body = choice}))
        .withoutValue();
}

Task<ApiResult<>> OrganizationSchemeRepository::removeOrganization()
{
    const auto status
        = co_await m_http.send({.method = "DELETE", .path = {u"v1"_s, u"organization"_s}},
            [](const QJsonObject& result) { return JsonFields(result).integer(u"status"_s); });
    // The status is read from the reply but not passed on, so the caller learns only whether the
    // request succeeded.
    co_return status.withoutValue();
}
