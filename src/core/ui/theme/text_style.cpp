/*
 * Keeps a font, a line height and a colour as one value and works out where Qt puts the text
 * within its line. The methods that vary a style change a copy. A line height of 0 marks the empty
 * style, for which the offsets are 0 and a document stays as it is.
 */
#include "core/ui/theme/text_style.h"

#include <QFontMetricsF>
#include <QTextBlock>
#include <QTextCursor>
#include <QTextDocument>

using namespace Qt::StringLiterals;

TextStyle::TextStyle(QFont::Weight weight, qreal fontSize, qreal lineHeight, qreal letterSpacing)
    : m_font(QStringList{u"Wix Madefor Display"_s, u"Noto Color Emoji"_s})
    , m_lineHeight(lineHeight)
    , m_color(QRgb(0xff0a0203))
{
    m_font.setPixelSize(qRound(fontSize));
    m_font.setWeight(weight);
    m_font.setLetterSpacing(QFont::AbsoluteSpacing, letterSpacing);
}

qreal TextStyle::halfLeading() const
{
    // A line height of 24 and a font height of 18 give 3. The result is negative if the font is
    // taller than the line.
    return isEmpty() ? 0 : (m_lineHeight - QFontMetricsF(m_font).height()) / 2;
}

// For a line height of 20, a font height of 16 and an ascent of 12, the baseline is at 16 but
// belongs at 2 + 12 = 14, so the shift is 2.
qreal TextStyle::documentShift() const
{
    // A QTextDocument puts the baseline at four fifths of the line height.
    return isEmpty() ? 0 : 0.8 * m_lineHeight - halfLeading() - QFontMetricsF(m_font).ascent();
}

TextStyle TextStyle::withColor(const QColor& color) const
{
    TextStyle copy = *this;
    copy.m_color = color;
    return copy;
}

TextStyle TextStyle::withWeight(int weight) const
{
    TextStyle copy = *this;
    copy.m_font.setWeight(QFont::Weight(weight));
    return copy;
}

TextStyle TextStyle::withLineHeightRatio(qreal ratio) const
{
    TextStyle copy = *this;
    copy.m_lineHeight = ratio * m_font.pixelSize();
    return copy;
}

void TextStyle::setLineHeightOf(QQuickTextDocument* text) const
{
    QTextDocument& document = *text->textDocument();
    // The last block stands for the whole document: if it has the right height, nothing is edited.
    const QTextBlockFormat present = document.lastBlock().blockFormat();
    if (isEmpty() || present.lineHeight() == m_lineHeight)
        return;
    QTextBlockFormat format;
    format.setLineHeight(m_lineHeight, QTextBlockFormat::FixedHeight);
    QTextCursor all(&document);
    all.select(QTextCursor::Document);
    // Joins the edit that has reset the line height, so that one undo reverts both.
    if (document.isUndoAvailable()) {
        all.joinPreviousEditBlock();
        all.mergeBlockFormat(format);
        all.endEditBlock();
        return;
    }
    // Nothing can be undone at this point, so switching undo off, which clears the history, loses
    // no undo step and keeps the format from becoming one.
    const bool canUndo = document.isUndoRedoEnabled();
    document.setUndoRedoEnabled(false);
    all.mergeBlockFormat(format);
    document.setUndoRedoEnabled(canUndo);
}
