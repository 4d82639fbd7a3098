#include "feature/contacts/domain/contact_tree.h"

#include "feature/contacts/domain/contact_order.h"

#include <algorithm>
#include <numeric>
#include <ranges>
#include <tuple>

using namespace Qt::StringLiterals;

static const ContactGroup& conferencesGroup()
{
    static const ContactGroup group{.id = conferencesGroupId};
    return group;
}

// Group conversations stand together, and among the favourites.
static std::vector<qint64> groupsOf(const Contact& contact)
{
    if (contact.kind != ContactKind::conference)
        return contact.groupIds;
    std::vector<qint64> groups{conferencesGroupId};
    if (std::ranges::find(contact.groupIds, favouritesGroupId) != contact.groupIds.end())
        groups.push_back(favouritesGroupId);
    return groups;
}

// The favourites, the group conversations, then by the given order, then by age.
static auto rootPlace(const ContactGroup& group)
{
    const int special = group.id == favouritesGroupId ? 0 : group.id == conferencesGroupId ? 1 : 2;
    return std::tuple(special, !group.order, group.order.value_or(0), group.id < 1000, group.id);
}

ContactTree::ContactTree(std::shared_ptr<const ContactBook> book)
    : m_book(std::move(book))
{
    if (!m_book->list)
        return;
    const ContactList& list = *m_book->list;

    std::vector<std::tuple<ContactOrder, qint64, const Contact*>> sorted;
    sorted.reserve(list.contacts.size());
    for (const Contact& contact : list.contacts)
        sorted.emplace_back(ContactOrder(contactNodeLabel(contact)), contact.contactId, &contact);
    std::ranges::sort(sorted);
    m_leaves.reserve(sorted.size());
    for (const auto& [order, id, contact] : sorted) {
        const QString name = contactNodeLabel(*contact);
        m_leaves.push_back({contact, name, contact->number(), SearchableText(name),
            contact->kind == ContactKind::user && !contact->isBot});
    }

    m_groups.push_back({.group = &conferencesGroup()});
    for (const ContactGroup& group : list.groups) {
        if (group.id != hiddenGroupId)
            m_groups.push_back({.group = &group});
    }
    QHash<qint64, int> places;
    for (int place = 0; place < int(m_groups.size()); ++place)
        places.insert(m_groups[size_t(place)].group->id, place);

    for (int leaf = 0; leaf < int(m_leaves.size()); ++leaf) {
        for (const qint64 id : groupsOf(*m_leaves[size_t(leaf)].contact)) {
            if (const auto place = places.constFind(id); place != places.constEnd())
                m_groups[size_t(*place)].contacts.push_back(leaf);
        }
    }

    placeGroups(places);
}

namespace {

// Which group each one stands in. Of groups that are in each other one stands at the top, and those
// that are nested too deeply stand side by side.
class GroupParents {
public:
    static constexpr int none = -1;
    static constexpr int unknown = -2; // isn't on the list

    explicit GroupParents(std::vector<int> parents)
        : m_parents(std::move(parents))
        , m_depths(m_parents.size(), notYet)
    {
    }

    int find(int group)
    {
        std::vector<int> path;
        for (int next = group; next >= 0 && depth(next) < 0; next = parent(next)) {
            if (depth(next) == underway) {
                parent(path.back()) = none;
                break;
            }
            depth(next) = underway;
            path.push_back(next);
        }
        for (const int next : path | std::views::reverse) {
            int& above = parent(next);
            if (above >= 0 && depth(above) == mostNestedGroups)
                above = parent(above);
            depth(next) = above >= 0 ? depth(above) + 1 : 0;
        }
        return parent(group);
    }

private:
    static constexpr int notYet = -1;
    static constexpr int underway = -2;

    int& parent(int group) { return m_parents[size_t(group)]; }
    int& depth(int group) { return m_depths[size_t(group)]; }

    std::vector<int> m_parents;
    std::vector<int> m_depths;
};

} // namespace

void ContactTree::placeGroups(const QHash<qint64, int>& places)
{
    std::vector<int> byName(m_groups.size());
    std::iota(byName.begin(), byName.end(), 0);
    std::ranges::sort(byName, {}, [this](int place) {
        return std::pair(m_groups[size_t(place)].group->name.trimmed().toLower(), place);
    });
    std::vector<int> named;
    named.reserve(m_groups.size());
    for (const Group& group : m_groups) {
        const auto parent = group.group->parentId;
        named.push_back(!parent || parent == hiddenGroupId
                ? GroupParents::none
                : places.value(*parent, GroupParents::unknown));
    }
    GroupParents parents(std::move(named));
    for (const int place : byName) {
        if (const int parent = parents.find(place); parent >= 0)
            m_groups[size_t(parent)].groups.push_back(place);
        else if (parent == GroupParents::none)
            m_roots.push_back(place);
    }
    std::ranges::sort(
        m_roots, {}, [this](int place) { return rootPlace(*m_groups[size_t(place)].group); });
}

// Goes through what a view shows of the tree.
class ContactTree::Walk {
public:
    Walk(const ContactTree& tree, const ContactTreeView& view)
        : m_tree(tree)
        , m_view(view)
        , m_pattern(view.searchText)
        , m_isSearching(!view.searchText.isEmpty())
    {
    }

    std::vector<ContactTreeRow> rows;

    void addRoots()
    {
        for (const int root : m_tree.m_roots) {
            const Group& group = m_tree.m_groups[size_t(root)];
            const bool isUnused = group.group->id == ungroupedGroupId && group.contacts.empty()
                && group.groups.empty();
            const size_t place = rows.size();
            if (addGroup(group, 0).contacts == 0 && (isUnused || m_isSearching))
                rows.resize(place);
        }
    }

    bool isShown(const Leaf& leaf) const
    {
        return !m_isSearching || leaf.searched.contains(m_pattern)
            || leaf.number.contains(m_view.searchText);
    }

    bool canBeTicked(const Leaf& leaf) const
    {
        return leaf.isPerson && !m_view.excluded.contains(leaf.number);
    }

private:
    struct Summary {
        int contacts = 0;
        int tickable = 0;
        int ticked = 0;
    };

    Summary addGroup(const Group& group, int depth)
    {
        const qint64 id = group.group->id;
        const size_t place = rows.size();
        rows.push_back({.place = {id},
            .depth = depth,
            .name = group.group->name,
            .isExpanded = !m_view.collapsedGroups.contains(id)});

        Summary summary;
        for (const int leaf : group.contacts)
            addContact(m_tree.m_leaves[size_t(leaf)], id, depth, summary);
        for (const int child : group.groups) {
            const size_t next = rows.size();
            const Summary inner = addGroup(m_tree.m_groups[size_t(child)], depth + 1);
            if (m_isSearching && inner.contacts == 0)
                rows.resize(next);
            summary.contacts += inner.contacts;
            summary.tickable += inner.tickable;
            summary.ticked += inner.ticked;
        }
        if (!rows[place].isExpanded)
            rows.resize(place + 1);

        ContactTreeRow& row = rows[place];
        row.count = summary.contacts;
        row.canBeTicked = summary.tickable > 0;
        if (summary.ticked > 0)
            row.tick = summary.ticked == summary.tickable ? Tick::all : Tick::some;
        return summary;
    }

    void addContact(const Leaf& leaf, qint64 groupId, int depth, Summary& summary)
    {
        if (!isShown(leaf))
            return;
        const bool isTickable = canBeTicked(leaf);
        const bool isTicked = isTickable && m_view.ticked.contains(leaf.number);
        ++summary.contacts;
        summary.tickable += isTickable ? 1 : 0;
        summary.ticked += isTicked ? 1 : 0;
        rows.push_back({.place = {groupId, leaf.contact->contactId},
            .depth = depth,
            .name = leaf.name,
            .tick = isTicked ? Tick::all : Tick::none,
            .canBeTicked = isTickable,
            .interlocutor = leaf.contact->interlocutor(),
            .profession
            = leaf.contact->text(ContactAttributeKind::profession).value_or(QString())});
    }

    const ContactTree& m_tree;
    const ContactTreeView& m_view;
    SearchableText m_pattern;
    bool m_isSearching;
};

std::vector<ContactTreeRow> ContactTree::rows(const ContactTreeView& view) const
{
    Walk walk(*this, view);
    walk.addRoots();
    return std::move(walk.rows);
}

QSet<QString> ContactTree::tickable(
    const ContactTreePlace& place, const ContactTreeView& view) const
{
    ContactTreeView whole = view;
    whole.collapsedGroups.clear();
    const std::vector<ContactTreeRow> rows = this->rows(whole);
    auto row = std::ranges::find(rows, place, &ContactTreeRow::place);
    QSet<QString> numbers;
    if (row == rows.end())
        return numbers;
    const auto take = [&](const ContactTreeRow& taken) {
        if (!taken.place.isGroup() && taken.canBeTicked)
            numbers.insert(taken.interlocutor.id);
    };
    take(*row);
    if (!place.isGroup())
        return numbers;
    // A group's own contacts stand at its depth, its subgroups one deeper.
    const int depth = row->depth;
    const auto isBeneath = [depth](const ContactTreeRow& next) {
        return next.depth > depth || !next.place.isGroup();
    };
    for (++row; row != rows.end() && isBeneath(*row); ++row)
        take(*row);
    return numbers;
}

QSet<QString> ContactTree::stillTickable(const ContactTreeView& view) const
{
    const Walk walk(*this, view);
    QSet<QString> numbers;
    for (const Leaf& leaf : m_leaves) {
        if (view.ticked.contains(leaf.number) && walk.canBeTicked(leaf))
            numbers.insert(leaf.number);
    }
    return numbers;
}
