#include "core/ui/editing/graphemes.h"

#include <QTextBoundaryFinder>

// A flag consists of two regional indicators, and each of them is a surrogate pair.
static bool isRegionalIndicator(QStringView pair)
{
    return pair.size() == 2 && pair[0] == u'\xd83c' && pair[1] >= u'\xdde6' && pair[1] <= u'\xddff';
}

int Graphemes::startBefore(const QString& text, int position)
{
    // Qt 6.4 pairs the indicators wrongly after another emoji.
    int start = position;
    while (start >= 2 && isRegionalIndicator(QStringView(text).sliced(start - 2, 2)))
        start -= 2;
    if (start < position)
        return position - ((position - start) % 4 == 0 ? 4 : 2);

    QTextBoundaryFinder boundaries(QTextBoundaryFinder::Grapheme, text);
    boundaries.setPosition(position);
    return std::max<int>(0, int(boundaries.toPreviousBoundary()));
}
