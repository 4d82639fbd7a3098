#include "core/ui/choices/selection_tree_model.h"

#include "core/ui/theme/app_theme.h"

#include <QFontMetricsF>

#include <algorithm>

static constexpr qreal rowHeight = 24; // also the width of the checkbox and of the arrow
static constexpr qreal margin = 32; // around the tree
static constexpr qreal titleHeight = 24 + 16;
static constexpr qreal columnGap = 16;
static constexpr QSizeF columnPadding(20, 32);
static constexpr qreal gapBetweenOutermost = 40;
static constexpr QSizeF indentOfChildren(32, 24);

int SelectionTreeModel::addNode(const SelectionNode& node, int parent)
{
    const int index = int(m_nodes.size());
    m_nodes.push_back({.id = node.id, .label = node.label, .parent = parent});
    for (const SelectionNode& child : node.children) {
        const int added = addNode(child, index);
        m_nodes[size_t(index)].children.push_back(added);
    }
    const auto& children = m_nodes[size_t(index)].children;
    const bool isFixed
        = node.isLocked || (!children.empty() && std::ranges::all_of(children, [&](int child) {
              return m_nodes[size_t(child)].isLocked;
          }));
    m_nodes[size_t(index)].isLocked = isFixed;
    m_nodes[size_t(index)].tick = isFixed;
    return index;
}

static void collectTicked(
    const std::vector<SelectionNode>& nodes, int& index, std::vector<int>& ticked)
{
    for (const SelectionNode& node : nodes) {
        const int own = ++index;
        collectTicked(node.children, index, ticked);
        if (node.isTicked)
            ticked.push_back(own);
    }
}

void SelectionTreeModel::setNodes(const std::vector<SelectionNode>& nodes)
{
    QSet<qint64> expanded;
    for (const Node& node : m_nodes) {
        if (node.isExpanded)
            expanded.insert(node.id);
    }
    m_nodes.clear();
    addNode({.label = m_title, .children = nodes}, -1);
    for (Node& node : m_nodes)
        node.isExpanded = expanded.contains(node.id);
    std::vector<int> ticked;
    int last = 0;
    collectTicked(nodes, last, ticked);
    for (const int index : ticked)
        m_mode == RadioButtons ? selectOnly(index) : setTick(index, true);
    arrange();
}

void SelectionTreeModel::setWidth(qreal width)
{
    m_width = width;
    arrange();
}

void SelectionTreeModel::setTick(int index, bool isTicked)
{
    m_nodes[size_t(index)].tick = isTicked;
    setTickBelow(index, isTicked);
    updateAbove(index);
}

void SelectionTreeModel::setTickBelow(int index, bool isTicked)
{
    for (const int child : m_nodes[size_t(index)].children) {
        if (!m_nodes[size_t(child)].isLocked)
            m_nodes[size_t(child)].tick = isTicked;
        setTickBelow(child, isTicked);
    }
}

void SelectionTreeModel::updateAbove(int index)
{
    const int above = m_nodes[size_t(index)].parent;
    if (above < 0 || m_nodes[size_t(above)].isLocked)
        return;
    const auto areAll = [&](bool isTicked) {
        return std::ranges::all_of(m_nodes[size_t(above)].children, [&](int child) {
            const Node& node = m_nodes[size_t(child)];
            return node.isLocked || node.tick == isTicked;
        });
    };
    m_nodes[size_t(above)].tick = areAll(true) ? std::optional(true)
        : areAll(false)                        ? std::optional(false)
                                               : std::nullopt;
    updateAbove(above);
}

void SelectionTreeModel::selectOnly(int index)
{
    for (Node& node : m_nodes)
        node.tick = false;
    m_nodes[size_t(index)].tick = true;
}

void SelectionTreeModel::toggle(int index)
{
    const Node& node = m_nodes[size_t(index)];
    if (node.isLocked || (m_mode == RadioButtons && !node.children.empty()))
        return;
    if (m_mode == RadioButtons)
        selectOnly(index);
    else
        setTick(index, node.tick == false);
    arrange();
    emitChosen();
}

void SelectionTreeModel::toggleExpanded(int index)
{
    m_nodes[size_t(index)].isExpanded = !m_nodes[size_t(index)].isExpanded;
    arrange();
}

void SelectionTreeModel::emitChosen()
{
    QList<qint64> ids;
    for (const Node& node : m_nodes) {
        if (node.tick == true && !node.isLocked && node.children.empty())
            ids.append(node.id);
    }
    Q_EMIT chosen(ids);
}

SelectionTreeItem SelectionTreeModel::itemOf(int index) const
{
    const Node& node = m_nodes[size_t(index)];
    return {.index = index,
        .label = node.label,
        .tick = node.tick,
        .isLocked = node.isLocked,
        .isExpanded = node.isExpanded,
        .hasChildren = !node.children.empty()};
}

// Adds a row and its visible descendants to `rows`. Returns the y coordinate of their lower edge.
qreal SelectionTreeModel::placeRow(
    int index, QPointF corner, std::vector<SelectionTreeItem>& rows) const
{
    static const QFontMetricsF metrics(AppTextStyles().regular14.font());
    const Node& node = m_nodes[size_t(index)];
    SelectionTreeItem item = itemOf(index);
    const qreal arrow = item.hasChildren ? 16 + rowHeight : 0;
    item.place = QRectF(corner,
        QSizeF(
            rowHeight + 16 + std::ceil(metrics.horizontalAdvance(node.label)) + arrow, rowHeight));
    rows.push_back(item);
    qreal end = item.place.bottom();
    if (node.isExpanded) {
        for (const int child : node.children) {
            end = placeRow(child,
                {corner.x() + indentOfChildren.width(), end + indentOfChildren.height()}, rows);
        }
    }
    return end;
}

QRectF SelectionTreeModel::placeColumn(
    std::span<const int> outermost, qreal left, std::vector<SelectionTreeItem>& rows) const
{
    const qreal top = margin + titleHeight;
    const size_t firstRow = rows.size();
    qreal end = top + columnPadding.height();
    for (const int index : outermost) {
        const qreal gap = index == outermost.front() ? 0 : gapBetweenOutermost;
        end = placeRow(index, {left + columnPadding.width(), end + gap}, rows);
    }
    qreal width = (m_width - 2 * margin - columnGap) / 2;
    for (size_t i = firstRow; i < rows.size(); ++i)
        width = std::max(width, rows[i].place.right() + columnPadding.width() - left);
    return {left, top, width, outermost.empty() ? 0 : end + columnPadding.height() - top};
}

void SelectionTreeModel::arrange()
{
    if (!isLoaded())
        return;
    const std::span<const int> outermost = m_nodes.front().children;
    const size_t half = (outermost.size() + 1) / 2;
    std::vector<SelectionTreeItem> rows;
    m_firstColumn = placeColumn(outermost.first(half), margin, rows);
    m_secondColumn = placeColumn(outermost.subspan(half), m_firstColumn.right() + columnGap, rows);
    m_size = {m_secondColumn.right() + margin,
        std::max(m_firstColumn.bottom(), m_secondColumn.bottom()) + margin};
    m_rows.setTiles(std::move(rows));
    Q_EMIT changed();
}

QVariant SelectionTreeModel::rowAfter(int index, int step) const
{
    const auto& rows = m_rows.tiles();
    if (rows.empty())
        return {};
    const auto current = std::ranges::find(rows, index, &SelectionTreeItem::index);
    const auto from = current == rows.end() ? (step > 0 ? -1 : 0) : current - rows.begin();
    const auto last = std::ssize(rows) - 1;
    return QVariant::fromValue(rows[size_t(std::clamp<std::ptrdiff_t>(from + step, 0, last))]);
}
