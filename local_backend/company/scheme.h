#pragma once

#include <QList>
#include <QString>

#include <map>

// A group in an organization's scheme. It contains either subgroups or people.
struct Unit {
    qint64 id = 0;
    qint64 organization = 1;
    qint64 parent = 0; // 0: none
    QString name;
    int order = 1; // among its siblings
    // The group's people may contact each other and, if `mayContactAll` is set, everyone in the
    // organization. Otherwise they may also contact the people of `contactableGroups`.
    bool mayContactAll = true;
    QList<qint64> contactableGroups;
};

// The groups of all organizations, sorted by id.
class Scheme {
public:
    std::map<qint64, Unit> units;
    qint64 nextId = 1010; // ids are never used again

    Unit* find(qint64 id);
    const Unit* find(qint64 id) const;

    // Adds a group after its siblings. It inherits the parent's contact rights.
    Unit& add(qint64 organization, const QString& name, qint64 parent = 0);

    // Returns the group with this path, such as "Biuro/Kadry". Creates missing groups.
    qint64 at(qint64 organization, const QString& path);

    void remove(qint64 id);

    bool hasSubgroups(qint64 id) const;

    // Whether `groups` contains the group or one of its parents.
    bool isWithin(qint64 id, const QList<qint64>& groups) const;

    // Returns the first group without subgroups below `parent` or, if `parent` is 0, in the whole
    // organization.
    qint64 firstForPeople(qint64 organization, qint64 parent = 0) const;

    // Returns the names of the groups from the top to this one.
    QStringList pathTo(qint64 id) const;
};
