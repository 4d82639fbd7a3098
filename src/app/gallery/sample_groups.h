#pragma once

#include "core/ui/choices/selection_tree_model.h"

// Groups to try the selection tree with.
class SampleGroups : public SelectionTreeModel {
    Q_OBJECT
    QML_ELEMENT

public:
    explicit SampleGroups(QObject* parent = nullptr);
};
