#include "core/ui/editing/graphemes.h"

#include <QTextBoundaryFinder>

// Two of these letters are a flag.
static bool isFlagLetter(QStringView pair)
{
    return pair.size() == 2 && pair[0] == u'\xd83c' && pair[1] >= u'\xdde6' && pair[1] <= u'\xddff';
}

int Graphemes::startBefore(const QString& text, int position)
{
    // Qt 6.4 pairs them wrongly after another emoji.
    int start = position;
    while (start >= 2 && isFlagLetter(QStringView(text).sliced(start - 2, 2)))
        start -= 2;
    if (start < position)
        return position - ((position - start) % 4 == 0 ? 4 : 2);

    QTextBoundaryFinder letters(QTextBoundaryFinder::Grapheme, text);
    letters.setPosition(position);
    return std::max<int>(0, int(letters.toPreviousBoundary()));
}
