#include "core/ui/editing/text_limit.h"

#include <QTextBoundaryFinder>
#include <QTextCursor>
#include <QTextDocument>

#include <algorithm>

// Characters beyond 16 bits consist of two.
static qsizetype characterCount(const QString& text)
{
    return text.size()
        - std::ranges::count_if(text, [](QChar unit) { return unit.isLowSurrogate(); });
}

void TextLimit::setDocument(QQuickTextDocument* document)
{
    m_source = document;
    const QTextDocument* text = document->textDocument();
    connect(text, &QTextDocument::contentsChange, this,
        [this](int position, int /*removed*/, int added) { m_insertionEnd = position + added; });
    connect(text, &QTextDocument::contentsChanged, this, &TextLimit::check);
    check();
}

void TextLimit::check()
{
    QTextDocument* document = m_source->textDocument();
    const QString text = document->toPlainText();
    const auto length = int(characterCount(text));
    const int excess = m_maximumLength > 0 ? length - m_maximumLength : 0;
    if (excess > 0 && m_insertionEnd > 0) {
        removeBefore(std::min(m_insertionEnd, int(text.size())), excess, text);
    } else if (std::exchange(m_length, length) != length) {
        Q_EMIT lengthChanged();
    }
}

// As one step with the insertion, for who undoes that. It comes back to check().
void TextLimit::removeBefore(int end, int excess, const QString& text)
{
    int start = end;
    for (; excess > 0 && start > 0; --excess)
        start -= start > 1 && text[start - 1].isLowSurrogate() ? 2 : 1;
    // No letter is cut in two.
    QTextBoundaryFinder letters(QTextBoundaryFinder::Grapheme, text);
    letters.setPosition(start);
    if (!letters.isAtBoundary())
        start = std::max(0, int(letters.toPreviousBoundary()));

    m_insertionEnd = 0;
    QTextCursor cursor(m_source->textDocument());
    cursor.joinPreviousEditBlock();
    cursor.setPosition(start);
    cursor.setPosition(end, QTextCursor::KeepAnchor);
    cursor.removeSelectedText();
    cursor.endEditBlock();
}
