/*
 * Stores the groups in a flat map, in which `parent` links them into trees, separate for each
 * organization. New ids start at 1010, so a parent of 0 finds no group and ends a walk up the
 * tree. Walks down search the map, and so meet siblings by id, not by `order`.
 */
#include "company/scheme.h"

#include <algorithm>

Unit* Scheme::find(qint64 id)
{
    const auto found = units.find(id);
    return found == units.end() ? nullptr : &found->second;
}

const Unit* Scheme::find(qint64 id) const
{
    const auto found = units.find(id);
    return found == units.end() ? nullptr : &found->second;
}

Unit& Scheme::add(qint64 organization, const QString& name, qint64 parent)
{
    Unit unit{.id = nextId++, .organization = organization, .parent = parent, .name = name};
    // The map is sorted by id, so the newest sibling sets the order: after 1 and 2 comes 3.
    // Without siblings it stays 1.
    for (const auto& [id, other] : units) {
        if (other.organization == organization && other.parent == parent)
            unit.order = other.order + 1;
    }
    // The rights are copied, so later changes to the parent don't reach this group.
    if (const auto* above = find(parent)) {
        unit.mayContactAll = above->mayContactAll;
        unit.contactableGroups = above->contactableGroups;
    }
    return units[unit.id] = unit;
}

qint64 Scheme::at(qint64 organization, const QString& path)
{
    // "Biuro/Kadry" looks for "Biuro" under 0, then for "Kadry" under the id that was found or
    // added.
    qint64 group = 0;
    for (const auto& name : path.split(u'/')) {
        const auto known = std::ranges::find_if(units, [&](const auto& entry) {
            const Unit& unit = entry.second;
            return unit.organization == organization && unit.parent == group && unit.name == name;
        });
        group = known == units.end() ? add(organization, name, group).id : known->first;
    }
    return group;
}

void Scheme::remove(qint64 id)
{
    // Expects a group without subgroups: they would keep the id of a parent that find() no longer
    // knows.
    units.erase(id);
    for (auto& [other, unit] : units)
        unit.contactableGroups.removeAll(id);
}

bool Scheme::hasSubgroups(qint64 id) const
{
    return std::ranges::any_of(units, [&](const auto& entry) { return entry.second.parent == id; });
}

bool Scheme::isWithin(qint64 id, const QList<qint64>& groups) const
{
    const auto* unit = groups.isEmpty() ? nullptr : find(id);
    while (unit && !groups.contains(unit->id))
        unit = find(unit->parent);
    // Null if the walk went past the top, or if `groups` is empty.
    return unit;
}

qint64 Scheme::firstForPeople(qint64 organization, qint64 parent) const
{
    const auto child = std::ranges::find_if(units, [&](const auto& entry) {
        return entry.second.organization == organization && entry.second.parent == parent;
    });
    // A group without children is itself the result, so an organization without groups gives 0.
    return child == units.end() ? parent : firstForPeople(organization, child->first);
}

QStringList Scheme::pathTo(qint64 id) const
{
    QStringList names;
    for (const auto* unit = find(id); unit; unit = find(unit->parent))
        names.prepend(unit->name);
    return names;
}
