/*
 * Finds the start of the visible character before a position, even if it consists of several code
 * units.
 */
#include "core/ui/forms/graphemes.h"

#include <QTextBoundaryFinder>

int Graphemes::startBefore(const QString& text, int position)
{
    QTextBoundaryFinder letters(QTextBoundaryFinder::Grapheme, text);
    letters.setPosition(position);
    // At the start of the text there is no previous boundary and the finder returns -1, which
    // becomes 0.
    return std::max<int>(0, int(letters.toPreviousBoundary()));
}
