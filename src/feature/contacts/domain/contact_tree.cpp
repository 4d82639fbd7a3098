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

// Group conversations have their own group. They can also be favourites.
static std::vector<qint64> groupsOf(const Contact& contact)
{
    if (contact.kind != ContactKind::conference)
        return contact.groupIds;
    std::vector<qint64> groups{conferencesGroupId};
    if (std::ranges::find(contact.groupIds, favouritesGroupId) != contact.groupIds.end())
        groups.push_back(favouritesGroupId);
    return groups;
}

// The sort key of a top-level group: the favourites come first, then the group conversations,
// groups with an `order`, the organization's groups (ids from 1000) and all other groups.
static auto rootOrder(const ContactGroup& group)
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
    QHash<qint64, int> indexes;
    for (int index = 0; index < int(m_groups.size()); ++index)
        indexes.insert(m_groups[size_t(index)].group->id, index);

    for (int leaf = 0; leaf < int(m_leaves.size()); ++leaf) {
        for (const qint64 id : groupsOf(*m_leaves[size_t(leaf)].contact)) {
            if (const auto index = indexes.constFind(id); index != indexes.constEnd())
                m_groups[size_t(*index)].contacts.push_back(leaf);
        }
    }

    nestGroups(indexes);
}

namespace {

// Finds the parent of each group. In a cycle of parents one group becomes a root. A group that is
// nested too deeply becomes a sibling of its parent.
class GroupParents {
public:
    static constexpr int none = -1;
    static constexpr int unknown = -2; // the parent isn't on the list

    explicit GroupParents(std::vector<int> parents)
        : m_parents(std::move(parents))
        , m_depths(m_parents.size(), notVisited)
    {
    }

    int find(int group)
    {
        std::vector<int> path;
        for (int next = group; next >= 0 && depth(next) < 0; next = parent(next)) {
            if (depth(next) == visiting) {
                parent(path.back()) = none;
                break;
            }
            depth(next) = visiting;
            path.push_back(next);
        }
        for (const int next : path | std::views::reverse) {
            int& above = parent(next);
            if (above >= 0 && depth(above) == maxNestedGroups)
                above = parent(above);
            depth(next) = above >= 0 ? depth(above) + 1 : 0;
        }
        return parent(group);
    }

private:
    static constexpr int notVisited = -1;
    static constexpr int visiting = -2;

    int& parent(int group) { return m_parents[size_t(group)]; }
    int& depth(int group) { return m_depths[size_t(group)]; }

    std::vector<int> m_parents;
    std::vector<int> m_depths;
};

} // namespace

void ContactTree::nestGroups(const QHash<qint64, int>& indexes)
{
    std::vector<int> byName(m_groups.size());
    std::iota(byName.begin(), byName.end(), 0);
    std::ranges::sort(byName, {}, [this](int index) {
        return std::pair(m_groups[size_t(index)].group->name.trimmed().toLower(), index);
    });
    std::vector<int> named;
    named.reserve(m_groups.size());
    for (const Group& group : m_groups) {
        const auto parent = group.group->parentId;
        named.push_back(!parent || parent == hiddenGroupId
                ? GroupParents::none
                : indexes.value(*parent, GroupParents::unknown));
    }
    GroupParents parents(std::move(named));
    for (const int index : byName) {
        if (const int parent = parents.find(index); parent >= 0)
            m_groups[size_t(parent)].groups.push_back(index);
        else if (parent == GroupParents::none)
            m_roots.push_back(index);
    }
    std::ranges::sort(
        m_roots, {}, [this](int index) { return rootOrder(*m_groups[size_t(index)].group); });
}

// Builds the rows that a view shows.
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
            const size_t index = rows.size();
            if (addGroup(group, 0).contacts == 0 && (isUnused || m_isSearching))
                rows.resize(index);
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
        const size_t index = rows.size();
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
        if (!rows[index].isExpanded)
            rows.resize(index + 1);

        ContactTreeRow& row = rows[index];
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
    // A group's own contacts have its depth. Its subgroups are one level deeper.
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
