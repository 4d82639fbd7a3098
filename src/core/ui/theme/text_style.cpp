#include "core/ui/theme/text_style.h"

#include <QFontMetricsF>

using namespace Qt::StringLiterals;

TextStyle::TextStyle(QFont::Weight weight, qreal fontSize, qreal lineHeight, qreal letterSpacing)
    : m_font(u"Wix Madefor Display"_s)
    , m_lineHeight(lineHeight)
    , m_color(QRgb(0xff0a0203))
{
    m_font.setPixelSize(qRound(fontSize));
    m_font.setWeight(weight);
    m_font.setLetterSpacing(QFont::AbsoluteSpacing, letterSpacing);
}

qreal TextStyle::halfLeading() const
{
    return isEmpty() ? 0 : (m_lineHeight - QFontMetricsF(m_font).height()) / 2;
}

TextStyle TextStyle::withColor(const QColor& color) const
{
    TextStyle copy = *this;
    copy.m_color = color;
    return copy;
}

TextStyle TextStyle::withLineHeightRatio(qreal ratio) const
{
    TextStyle copy = *this;
    copy.m_lineHeight = ratio * m_font.pixelSize();
    return copy;
}
