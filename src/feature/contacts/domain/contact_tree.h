#pragma once

#include "core/text/text_search.h"
#include "feature/contacts/domain/contact_directory.h"

#include <QSet>

// Groups with a fixed meaning, besides the favourites.
inline constexpr qint64 conferencesGroupId = -1234; // all group conversations; only here
inline constexpr qint64 hiddenGroupId = 5;
inline constexpr qint64 ungroupedGroupId = 1; // shown when something is in it

// Far below what any company has. The service may send anything.
inline constexpr int mostNestedGroups = 20;

enum class Tick : std::uint8_t { none, some, all };

// A group, or a contact in one of its groups.
struct ContactTreePlace {
    Q_GADGET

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

// A line of the shown tree.
struct ContactTreeRow {
    ContactTreePlace place;
    int depth = 0;
    QString name;
    Tick tick = Tick::none;
    bool canBeTicked = false;
    int count = 0; // of contacts in a group, or of members of a group conversation

    // Of a group
    bool isExpanded = true;

    // Of a contact
    Interlocutor interlocutor = {};
    QString profession = {};

    bool operator==(const ContactTreeRow&) const = default;
};

// What the user has made of the tree.
struct ContactTreeView {
    QString searchText;
    QSet<qint64> collapsedGroups;
    QSet<QString> ticked; // numbers of people
    QSet<QString> excluded; // who can't be ticked, besides bots and group conversations
};

// A contact list in the order in which it is shown. Made once for each list, on any thread.
class ContactTree {
public:
    ContactTree() = default;
    explicit ContactTree(std::shared_ptr<const ContactBook> book);

    std::vector<ContactTreeRow> rows(const ContactTreeView& view) const;

    // The people whom a tick of this row concerns.
    QSet<QString> tickable(const ContactTreePlace& place, const ContactTreeView& view) const;

    // Those of them who are still on the list and can be ticked.
    QSet<QString> stillTickable(const ContactTreeView& view) const;

private:
    struct Leaf {
        const Contact* contact;
        QString name;
        QString number;
        SearchableText searched;
        bool isPerson; // no bot
    };
    struct Group {
        const ContactGroup* group = nullptr;
        std::vector<int> contacts; // places in m_leaves
        std::vector<int> groups; // places in m_groups
    };
    class Walk;

    void placeGroups(const QHash<qint64, int>& places);

    std::shared_ptr<const ContactBook> m_book;
    std::vector<Leaf> m_leaves; // by name
    std::vector<Group> m_groups;
    std::vector<int> m_roots;
};
