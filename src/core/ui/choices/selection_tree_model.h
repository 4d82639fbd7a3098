#pragma once

#include "core/ui/lists/visible_tiles.h"

#include <QtQml/qqml.h>

#ifndef Q_MOC_RUN
#include <span>
#endif

// Lets QML pass a list of IDs from a signal to a function.
struct ChosenIds {
    Q_GADGET
    QML_ANONYMOUS
    QML_FOREIGN(QList<qint64>)
    QML_SEQUENTIAL_CONTAINER(qint64)
};

// An item to select, with its children. Locked items stay ticked.
struct SelectionNode {
    qint64 id = 0;
    QString label;
    bool isTicked = false;
    bool isLocked = false;
    std::vector<SelectionNode> children = {};
};

// A row of the tree with its geometry.
struct SelectionTreeItem {
    Q_GADGET
    QML_VALUE_TYPE(selectionTreeItem)
    Q_PROPERTY(int index MEMBER index)
    Q_PROPERTY(QRectF place MEMBER place)
    Q_PROPERTY(QString label MEMBER label)
    Q_PROPERTY(QVariant tick READ tickValue)
    Q_PROPERTY(bool isLocked MEMBER isLocked)
    Q_PROPERTY(bool isExpanded MEMBER isExpanded)
    Q_PROPERTY(bool hasChildren MEMBER hasChildren)

public:
    int index = 0;
    QRectF place;
    QString label;
    std::optional<bool> tick; // null if only some children are ticked
    bool isLocked = false;
    bool isExpanded = false;
    bool hasChildren = false;

    QVariant tickValue() const { return tick ? QVariant(*tick) : QVariant(); }

    bool operator==(const SelectionTreeItem&) const = default;
};

class SelectionTreeRows : public VisibleTiles<SelectionTreeItem, &SelectionTreeItem::index> {
    Q_OBJECT

public:
    using VisibleTiles::VisibleTiles;
};

// A tree of items to select, in two columns below its title. Ticking a node ticks its children, and
// a node is ticked if all its children are; locked children don't count.
class SelectionTreeModel : public QObject {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(QString title MEMBER m_title NOTIFY changed)
    Q_PROPERTY(Mode mode MEMBER m_mode NOTIFY changed)
    Q_PROPERTY(bool isLoaded READ isLoaded NOTIFY changed)
    Q_PROPERTY(SelectionTreeItem root READ root NOTIFY changed)
    Q_PROPERTY(QAbstractItemModel* rows READ rows CONSTANT)
    Q_PROPERTY(QRectF firstColumn MEMBER m_firstColumn NOTIFY changed)
    Q_PROPERTY(QRectF secondColumn MEMBER m_secondColumn NOTIFY changed)
    Q_PROPERTY(QSizeF size READ size NOTIFY changed)

public:
    enum Mode { CheckboxesWithRoot, CheckboxesNoRoot, RadioButtons };
    Q_ENUM(Mode)

    using QObject::QObject;

    bool isLoaded() const { return !m_nodes.empty(); }
    SelectionTreeItem root() const { return isLoaded() ? itemOf(0) : SelectionTreeItem(); }
    QAbstractItemModel* rows() { return &m_rows; }
    QSizeF size() const { return m_size; }

    Q_INVOKABLE void setVisibleArea(const QRectF& area) { m_rows.setVisibleArea(area); }
    Q_INVOKABLE void setWidth(qreal width);

    // Has the same effect as a click on the row's checkbox or radio button.
    Q_INVOKABLE void toggle(int index);
    Q_INVOKABLE void toggleExpanded(int index);

    // The row `step` rows after `index` in reading order. Stops at the first and the last row.
    Q_INVOKABLE QVariant rowAfter(int index, int step) const;

Q_SIGNALS:
    void changed();

    // The ticked nodes that have no children and aren't locked.
    void chosen(const QList<qint64>& ids);

protected:
    void setNodes(const std::vector<SelectionNode>& nodes);

    Mode m_mode = CheckboxesWithRoot;

private:
    struct Node {
        qint64 id = 0;
        QString label;
        int parent = -1;
        std::vector<int> children = {};
        std::optional<bool> tick = false;
        bool isLocked = false;
        bool isExpanded = false;
    };

    int addNode(const SelectionNode& node, int parent);
    void setTick(int index, bool isTicked);
    void setTickBelow(int index, bool isTicked);
    void updateAbove(int index);
    void selectOnly(int index);
    SelectionTreeItem itemOf(int index) const;
    void arrange();
    qreal placeRow(int index, QPointF corner, std::vector<SelectionTreeItem>& rows) const;
    QRectF placeColumn(
        std::span<const int> outermost, qreal left, std::vector<SelectionTreeItem>& rows) const;
    void emitChosen();

    QString m_title;
    std::vector<Node> m_nodes; // in reading order; the root is the first one
    SelectionTreeRows m_rows;
    QRectF m_firstColumn;
    QRectF m_secondColumn;
    QSizeF m_size;
    qreal m_width = 0;
};
