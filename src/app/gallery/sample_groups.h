#pragma once

#include "core/ui/choices/selection_tree_model.h"

// Sample data for the selection tree.
class SampleGroups : public SelectionTreeModel {
    Q_OBJECT
    QML_ELEMENT

public:
    explicit SampleGroups(QObject* parent = nullptr);
};
