#pragma once

#include <QTextDocument>

// Lines up the cells of pasted table rows, which are separated by tabs. Where the table is wider
// than the room, its cells stand close together instead. A cell as long as a sentence pushes
// only its own row on.
void alignColumns(QTextDocument& document, qreal room);
