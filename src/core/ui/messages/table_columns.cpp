#include "core/ui/messages/table_columns.h"

#include <QFontMetricsF>

#include <algorithm>
#include <cmath>

static constexpr qreal step = 80; // columns begin at its multiples, as Qt's do
static constexpr qreal widestCell = 4 * step;

QList<QTextOption::Tab> columnsOf(const std::vector<MessageTextPart>& parts, const QFont& font)
{
    const QFontMetricsF letters(font);
    std::vector<qreal> widths;
    QString cell;
    size_t column = 0;
    for (const MessageTextPart& part : parts) {
        for (const QChar letter : part.text) {
            if (letter == u'\t') {
                widths.resize(std::max(widths.size(), column + 1));
                const qreal width = letters.horizontalAdvance(cell);
                if (width < widestCell)
                    widths[column] = std::max(widths[column], width);
                ++column;
            } else if (letter == u'\n') {
                column = 0;
            } else {
                cell += letter;
                continue;
            }
            cell.clear();
        }
    }

    QList<QTextOption::Tab> columns;
    qreal end = 0;
    for (const qreal width : widths) {
        end = (std::floor((end + width) / step) + 1) * step;
        columns.append(QTextOption::Tab(end, QTextOption::LeftTab));
    }
    return columns;
}
