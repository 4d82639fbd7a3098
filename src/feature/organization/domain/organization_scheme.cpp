/*
 * Searches, counts and filters the tree of groups by recursion, with the people held in the
 * groups' own lists. The find functions share firstGroup() and return pointers into the tree
 * passed in, so these last only until its lists change. A finished tree is wrapped in an
 * OrganizationScheme, which counts its people once and is then shared without changes.
 */
#include "feature/organization/domain/organization_scheme.h"

#include <algorithm>

using namespace Qt::StringLiterals;

QString SchemePerson::displayName() const
{
    // The outer trimmed() removes the space that is left if the name or the surname is empty.
    QString both = (name.trimmed() + u' ' + surname.trimmed()).trimmed();
    if (!both.isEmpty())
        return both;
    return pseudonym.trimmed().isEmpty() ? label : pseudonym.trimmed();
}

static int countPeople(const SchemeGroups& groups)
{
    int count = 0;
    for (const SchemeGroup& group : groups)
        count += int(group.people.size()) + countPeople(group.groups);
    return count;
}

// The count reads `m_groups`, as the parameter has been moved from by then. This needs `m_groups`
// to be declared before `m_peopleCount`.
OrganizationScheme::OrganizationScheme(SchemeGroups groups)
    : m_groups(std::make_shared<const SchemeGroups>(std::move(groups)))
    , m_peopleCount(countPeople(*m_groups))
{
}

std::shared_ptr<const SchemeGroups> OrganizationScheme::noGroups()
{
    // One shared object, so that two default schemes are equal, since the comparison is by
    // pointer.
    static const auto none = std::make_shared<const SchemeGroups>();
    return none;
}

// The first group that matches, depth first.
template <class Groups, class Matches>
static auto firstGroup(Groups& groups, const Matches& matches) -> decltype(groups.data())
{
    for (auto& group : groups) {
        if (matches(group))
            return &group;
        if (auto* found = firstGroup(group.groups, matches))
            return found;
    }
    return nullptr;
}

static auto hasId(qint64 id)
{
    return [id](const SchemeGroup& group) { return group.id == id; };
}

static auto holdsPerson(qint64 id)
{
    return [id](const SchemeGroup& group) {
        return std::ranges::find(group.people, id, &SchemePerson::id) != group.people.end();
    };
}

const SchemeGroup* findGroup(const SchemeGroups& groups, qint64 id)
{
    return firstGroup(groups, hasId(id));
}

SchemeGroup* findGroup(SchemeGroups& groups, qint64 id)
{
    return firstGroup(groups, hasId(id));
}

const SchemeGroup* groupOfPerson(const SchemeGroups& groups, qint64 personId)
{
    return firstGroup(groups, holdsPerson(personId));
}

SchemeGroup* groupOfPerson(SchemeGroups& groups, qint64 personId)
{
    return firstGroup(groups, holdsPerson(personId));
}

QString groupPath(const QString& pathAbove, const QString& name)
{
    return pathAbove.isEmpty() ? name : pathAbove + u" / "_s + name;
}

QString groupPath(const SchemeGroups& groups, qint64 id)
{
    for (const SchemeGroup& group : groups) {
        if (group.id == id)
            return group.name;
        const QString below = groupPath(group.groups, id);
        // An empty path means that the group isn't in this branch, and the search goes on with the
        // next one.
        if (!below.isEmpty())
            return groupPath(group.name, below);
    }
    return {};
}

static SchemeGroups matchingGroups(const SchemeGroups& groups, const QString& query)
{
    SchemeGroups matching;
    for (const SchemeGroup& group : groups) {
        SchemeGroup kept{.id = group.id, .name = group.name};
        kept.groups = matchingGroups(group.groups, query);
        std::ranges::copy_if(
            group.people, std::back_inserter(kept.people), [&](const SchemePerson& person) {
                // For person 12, Ann Lee, this is "12 Ann Lee", so "ann lee" and "12 a" both
                // match. The pseudonym and label aren't searched.
                const QString searched
                    = QString::number(person.id) + u' ' + person.name + u' ' + person.surname;
                return searched.contains(query, Qt::CaseInsensitive);
            });
        // Drops groups without a match at any depth. A group's own name doesn't count, and an
        // empty query keeps all people but still drops empty groups.
        if (!kept.isEmpty())
            matching.push_back(std::move(kept));
    }
    return matching;
}

OrganizationScheme filterSchemeByQuery(const OrganizationScheme& scheme, const QString& query)
{
    return OrganizationScheme(matchingGroups(scheme.groups(), query));
}
