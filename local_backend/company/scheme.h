#pragma once

#include <QList>
#include <QString>

#include <map>

// A group of an organization's scheme. It holds either subgroups or people.
struct Unit {
    qint64 id = 0;
    qint64 organization = 1;
    qint64 parent = 0; // 0: none
    QString name;
    int order = 1; // among its siblings
    // Whom its people may contact besides each other: everybody, or those of some groups.
    bool readsAll = true;
    QList<qint64> reads;
};

// The groups of all organizations. Siblings stand in the order of their ids.
class Scheme {
public:
    std::map<qint64, Unit> units;
    qint64 nextId = 1010; // none comes twice

    Unit* find(qint64 id);
    const Unit* find(qint64 id) const;

    // It stands behind its siblings; whom its people may contact is taken from the parent.
    Unit& add(qint64 organization, const QString& name, qint64 parent = 0);

    // The group with this path, such as "Biuro/Kadry"; what is missing of it is made.
    qint64 at(qint64 organization, const QString& path);

    void remove(qint64 id);

    bool hasSubgroups(qint64 id) const;

    // Whether the group is one of these, or stands below one.
    bool isWithin(qint64 id, const QList<qint64>& groups) const;

    // The first group that can hold people: of the organization, or below a group of it.
    qint64 firstForPeople(qint64 organization, qint64 parent = 0) const;

    // The names from the top down to the group.
    QStringList pathTo(qint64 id) const;
};
