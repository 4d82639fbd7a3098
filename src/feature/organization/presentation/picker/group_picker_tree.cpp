#include "feature/organization/presentation/picker/group_picker_tree.h"

#include "core/di/service_container.h"

static std::vector<SelectionNode> nodesOf(
    const SchemeGroups& groups, const QSet<qint64>& locked, const QSet<qint64>& selected, bool all)
{
    std::vector<SelectionNode> nodes;
    nodes.reserve(groups.size());
    for (const SchemeGroup& group : groups) {
        nodes.push_back({.id = group.id,
            .label = group.name,
            .isTicked = selected.contains(group.id),
            .isLocked = all || locked.contains(group.id),
            .children = nodesOf(group.groups, locked, selected, all)});
    }
    return nodes;
}

void GroupPickerTree::show(
    const QList<qint64>& lockedIds, const QList<qint64>& selectedIds, bool areAllLocked)
{
    const QSet<qint64> locked(lockedIds.begin(), lockedIds.end());
    const QSet<qint64> selected(selectedIds.begin(), selectedIds.end());
    m_isShown = false;
    m_scheme = services().resolve<OrganizationSchemeStore>()->scheme.subscribe(
        [=, this](const std::optional<OrganizationScheme>& scheme) {
            if (scheme && !std::exchange(m_isShown, true))
                setNodes(nodesOf(scheme->groups(), locked, selected, areAllLocked));
        });
}
