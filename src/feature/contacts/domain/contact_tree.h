#pragma once

#include "core/text/text_search.h"
#include "feature/contacts/domain/contact_directory.h"

#include <QSet>
#include <QtQml/qqmlregistration.h>

// Ids of groups with a fixed meaning. See also `favouritesGroupId`.
inline constexpr qint64 conferencesGroupId = -1234; // group conversations; not on the server
inline constexpr qint64 hiddenGroupId = 5;
inline constexpr qint64 ungroupedGroupId = 1; // hidden while empty

// More levels than any company needs. Limits the recursion, since the service may send anything.
inline constexpr int maxNestedGroups = 20;

enum class Tick : std::uint8_t { none, some, all };

// A group, or a contact in one of its groups.
struct ContactTreePlace {
    Q_GADGET
    QML_ANONYMOUS

public:
    qint64 groupId = 0;
    std::optional<qint64> contactId = {};

    bool isGroup() const { return !contactId; }

    bool operator==(const ContactTreePlace&) const = default;
};

inline size_t qHash(const ContactTreePlace& place, size_t seed = 0)
{
    return qHashMulti(seed, place.groupId, place.isGroup(), place.contactId.value_or(0));
}

// A row of the shown tree.
struct ContactTreeRow {
    ContactTreePlace place;
    int depth = 0;
    QString name;
    Tick tick = Tick::none;
    bool canBeTicked = false;
    int count = 0; // contacts in a group, or members of a group conversation

    // Only for groups
    bool isExpanded = true;

    // Only for contacts
    Interlocutor interlocutor = {};
    QString profession = {};

    bool operator==(const ContactTreeRow&) const = default;
};

// The user's search text, collapsed groups and ticked people in the tree.
struct ContactTreeView {
    QString searchText;
    QSet<qint64> collapsedGroups;
    QSet<QString> ticked; // numbers of the ticked people
    QSet<QString> excluded; // numbers of people who can't be ticked; bots can never be ticked
};

// A contact list in the order in which it is shown. Built once for each list, on any thread.
class ContactTree {
public:
    ContactTree() = default;
    explicit ContactTree(std::shared_ptr<const ContactBook> book);

    std::vector<ContactTreeRow> rows(const ContactTreeView& view) const;

    // The numbers of the people whom a click on this row's checkbox ticks or clears.
    QSet<QString> tickable(const ContactTreePlace& place, const ContactTreeView& view) const;

    // The ticked people who are still on the list and can be ticked.
    QSet<QString> stillTickable(const ContactTreeView& view) const;

private:
    struct Leaf {
        const Contact* contact;
        QString name;
        QString number;
        SearchableText searched;
        bool isPerson; // false for bots
    };
    struct Group {
        const ContactGroup* group = nullptr;
        std::vector<int> contacts; // indexes into m_leaves
        std::vector<int> groups; // indexes into m_groups
    };
    class Walk;

    void nestGroups(const QHash<qint64, int>& indexes);

    std::shared_ptr<const ContactBook> m_book;
    std::vector<Leaf> m_leaves; // sorted by name
    std::vector<Group> m_groups;
    std::vector<int> m_roots;
};
