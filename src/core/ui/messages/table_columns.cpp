/*
 * Lines up tab-separated cells by setting tab positions on the blocks of a text document; the text
 * itself stays unchanged. One pass measures the cells of all rows and collects the widths per
 * column. From these, shared tab stops are computed on a wide grid, then on a narrow one if the
 * wide one doesn't fit. If neither fits, each row gets its own evenly spaced stops.
 */
#include "core/ui/messages/table_columns.h"

#include <QFontMetricsF>
#include <QTextBlock>
#include <QTextCursor>

#include <algorithm>
#include <cmath>
#include <vector>

static constexpr int wideStep = 80; // pixels; columns begin at multiples, like Qt's tab stops
static constexpr int narrowStep = 16;
static constexpr qreal minGap = 8;
static constexpr qreal overhang = 2; // space for a last character that is wider than its advance
static constexpr qreal longCell = 4 * wideStep;

using Tabs = QList<QTextOption::Tab>;

namespace {

struct Column {
    qreal width = 0; // of the widest cell that isn't the last of its row
    qreal lastWidth = 0;
};

} // namespace

static std::vector<qreal> cellWidths(const QTextBlock& row)
{
    static constexpr QChar emSpace(0x2003); // about as wide as an emoticon
    const QFontMetricsF metrics(row.document()->defaultFont());
    std::vector<qreal> widths;
    for (const QString& cell :
        row.text().replace(QChar::ObjectReplacementCharacter, emSpace).split(u'\t'))
        widths.push_back(metrics.horizontalAdvance(cell));
    return widths;
}

static std::vector<Column> columnsOf(const QTextDocument& document, qreal availableWidth)
{
    std::vector<Column> columns;
    for (QTextBlock row = document.begin(); row.isValid(); row = row.next()) {
        const std::vector<qreal> cells = cellWidths(row);
        columns.resize(std::max(columns.size(), cells.size()));
        for (size_t i = 0; i < cells.size(); ++i) {
            // Nothing follows the last cell of a row, so it has to fit but doesn't push the next
            // column away.
            const bool isLast = i == cells.size() - 1;
            qreal& width = isLast ? columns[i].lastWidth : columns[i].width;
            // Longer cells are left out, so they don't widen the column for other rows. With 500
            // available the limit is 320, and a cell of 400 leaves the width as it was.
            if (cells[i] < std::min(longCell, availableWidth))
                width = std::max(width, cells[i]);
        }
    }
    return columns;
}

// Empty if a cell doesn't fit into the available width.
static Tabs commonTabs(const std::vector<Column>& columns, int step, qreal availableWidth)
{
    Tabs tabs;
    qreal start = 0;
    for (size_t i = 1; i < columns.size(); ++i) {
        // Picks the first grid line strictly beyond the cell and its gap. With step 80, a first
        // cell of 70 ends at 78 and gives 80, but one of 72 ends at exactly 80 and gives 160.
        start = (std::floor((start + columns[i - 1].width + minGap) / step) + 1) * step;
        if (start + std::max(columns[i].width, columns[i].lastWidth) + overhang > availableWidth)
            return {};
        tabs.append(QTextOption::Tab(start, QTextOption::LeftTab));
    }
    return tabs;
}

// Tab stops at the smallest distance that leaves a gap after each cell.
static Tabs tabsOfRow(const QTextBlock& row, qreal availableWidth)
{
    const std::vector<qreal> cells = cellWidths(row);
    const auto hasGaps = [&](int step) {
        // The distance from the end of the cell to the next stop. A cell of 60 leaves 4 at step
        // 16, which is too little, but 8 at step 17. If no smaller step works, wideStep is used
        // unchecked.
        return std::ranges::all_of(
            cells, [&](qreal width) { return step - std::fmod(width, step) >= minGap; });
    };
    int step = narrowStep;
    while (step < wideStep && !hasGaps(step))
        ++step;
    Tabs tabs;
    for (int start = step; start < availableWidth; start += step)
        tabs.append(QTextOption::Tab(start, QTextOption::LeftTab));
    return tabs;
}

void alignColumns(QTextDocument& document, qreal availableWidth)
{
    const std::vector<Column> columns = columnsOf(document, availableWidth);
    if (columns.size() < 2)
        return;
    Tabs common = commonTabs(columns, wideStep, availableWidth);
    // With two or more columns, an empty list can only mean that the table didn't fit.
    if (common.isEmpty())
        common = commonTabs(columns, narrowStep, availableWidth);
    QTextCursor cursor(&document);
    // Groups the changes of all rows into a single undo step.
    cursor.beginEditBlock();
    for (QTextBlock row = document.begin(); row.isValid(); row = row.next()) {
        QTextBlockFormat format;
        format.setTabPositions(common.isEmpty() ? tabsOfRow(row, availableWidth) : common);
        cursor.setPosition(row.position());
        // Merging replaces the tab positions and keeps the other properties of the block.
        cursor.mergeBlockFormat(format);
    }
    cursor.endEditBlock();
}
