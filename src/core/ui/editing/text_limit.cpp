#include "core/ui/editing/text_limit.h"

#include <QTextBoundaryFinder>
#include <QTextCursor>
#include <QTextDocument>

#include <algorithm>

// Counts a surrogate pair as one character.
static int characterCount(const QString& text)
{
    return int(text.size()
        - std::ranges::count_if(text, [](QChar unit) { return unit.isLowSurrogate(); }));
}

void TextLimit::setDocument(QQuickTextDocument* document)
{
    m_source = document;
    connect(document->textDocument(), &QTextDocument::contentsChanged, this, &TextLimit::check);
    check();
}

void TextLimit::check()
{
    const QString text = m_source->textDocument()->toPlainText();
    const int length = characterCount(text);
    if (m_maxLength > 0 && length > m_maxLength)
        return shorten(text, length - m_maxLength); // this edit calls check() again
    m_text = text;
    if (std::exchange(m_length, length) != length)
        Q_EMIT lengthChanged();
}

// Removes the end of the inserted text, but no text that was there before.
void TextLimit::shorten(const QString& text, int excess) const
{
    const auto begin = std::ranges::mismatch(m_text, text).in1 - m_text.begin();
    qsizetype end = text.size();
    for (qsizetype former = m_text.size(); former > begin && text[end - 1] == m_text[former - 1];)
        --former, --end;

    qsizetype start = end;
    for (; excess > 0 && start > 0; --excess)
        start -= start > 1 && text[start - 1].isLowSurrogate() ? 2 : 1;
    QTextBoundaryFinder boundaries(QTextBoundaryFinder::Grapheme, text);
    boundaries.setPosition(start);
    if (!boundaries.isAtBoundary()) // doesn't split an emoji
        start = std::max<qsizetype>(0, boundaries.toPreviousBoundary());

    QTextCursor cursor(m_source->textDocument());
    cursor.joinPreviousEditBlock(); // so that one undo reverts both edits
    cursor.setPosition(int(start));
    cursor.setPosition(int(end), QTextCursor::KeepAnchor);
    cursor.removeSelectedText();
    cursor.endEditBlock();
}
