#pragma once

#include "core/ui/choices/selection_tree_model.h"
#include "feature/organization/domain/organization_scheme_store.h"

// The company's groups to choose from. Changes of the scheme aren't shown until show() is called
// again.
class GroupPickerTree : public SelectionTreeModel {
    Q_OBJECT
    QML_ELEMENT

public:
    using SelectionTreeModel::SelectionTreeModel;

    // Locked groups stay ticked.
    Q_INVOKABLE void show(
        const QList<qint64>& lockedIds, const QList<qint64>& selectedIds, bool areAllLocked);

private:
    bool m_isShown = false;
    Subscription m_scheme;
};
