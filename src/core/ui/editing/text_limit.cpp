#include "core/ui/editing/text_limit.h"

#include <QTextBoundaryFinder>
#include <QTextCursor>
#include <QTextDocument>

#include <algorithm>

// Characters beyond 16 bits consist of two.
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
    if (m_maximumLength > 0 && length > m_maximumLength)
        return shorten(text, length - m_maximumLength); // and comes back
    m_text = text;
    if (std::exchange(m_length, length) != length)
        Q_EMIT lengthChanged();
}

// Takes away the end of what was inserted, and nothing that was there before.
void TextLimit::shorten(const QString& text, int excess) const
{
    const auto begin = std::ranges::mismatch(m_text, text).in1 - m_text.begin();
    qsizetype end = text.size();
    for (qsizetype former = m_text.size(); former > begin && text[end - 1] == m_text[former - 1];)
        --former, --end;

    qsizetype start = end;
    for (; excess > 0 && start > 0; --excess)
        start -= start > 1 && text[start - 1].isLowSurrogate() ? 2 : 1;
    QTextBoundaryFinder letters(QTextBoundaryFinder::Grapheme, text);
    letters.setPosition(start);
    if (!letters.isAtBoundary()) // no letter is cut in two
        start = std::max<qsizetype>(0, letters.toPreviousBoundary());

    QTextCursor cursor(m_source->textDocument());
    cursor.joinPreviousEditBlock(); // both are undone together
    cursor.setPosition(int(start));
    cursor.setPosition(int(end), QTextCursor::KeepAnchor);
    cursor.removeSelectedText();
    cursor.endEditBlock();
}
