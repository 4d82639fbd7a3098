#pragma once

#include "core/ui/choices/selection_tree_model.h"
#include "feature/organization/domain/organization_scheme_store.h"

// The company's groups to choose from, as they are when it is first shown.
class GroupPickerTree : public SelectionTreeModel {
    Q_OBJECT
    QML_ELEMENT

public:
    using SelectionTreeModel::SelectionTreeModel;

    // The locked ones are ticked for good.
    Q_INVOKABLE void show(
        const QList<qint64>& lockedIds, const QList<qint64>& selectedIds, bool areAllLocked);

private:
    bool m_isShown = false;
    Subscription m_scheme;
};
