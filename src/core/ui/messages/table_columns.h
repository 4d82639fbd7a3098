#pragma once

#include <QTextDocument>

// Aligns the cells of pasted table rows, which are separated by tabs. If the table doesn't fit into
// the available width, its cells are placed close together. A cell as long as a sentence only moves
// the cells of its own row.
void alignColumns(QTextDocument& document, qreal availableWidth);
