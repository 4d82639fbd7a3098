#pragma once

#include <QColor>
#include <QFont>
#include <QQuickTextDocument>
#include <QtQml/qqmlregistration.h>

// The font, line height and colour of a text. With an empty style, a text looks like the text
// around it.
class TextStyle {
    Q_GADGET
    QML_VALUE_TYPE(textStyle)
    Q_PROPERTY(bool empty READ isEmpty CONSTANT)
    Q_PROPERTY(QFont font READ font CONSTANT)
    Q_PROPERTY(qreal lineHeight READ lineHeight CONSTANT)
    Q_PROPERTY(qreal halfLeading READ halfLeading CONSTANT)
    Q_PROPERTY(qreal documentShift READ documentShift CONSTANT)
    Q_PROPERTY(QColor color READ color CONSTANT)

public:
    TextStyle() = default;
    TextStyle(QFont::Weight weight, qreal fontSize, qreal lineHeight, qreal letterSpacing);

    bool isEmpty() const { return m_lineHeight == 0; }
    QFont font() const { return m_font; }
    QColor color() const { return m_color; }

    // In logical pixels.
    qreal lineHeight() const { return m_lineHeight; }

    // The part of the line height that belongs above the text. Qt adds all of it below the text.
    qreal halfLeading() const;

    // The distance by which a document with this line height draws its text too low.
    qreal documentShift() const;

    Q_INVOKABLE TextStyle withColor(const QColor& color) const;
    Q_INVOKABLE TextStyle withWeight(int weight) const;
    // `ratio` is the line height divided by the font size.
    Q_INVOKABLE TextStyle withLineHeightRatio(qreal ratio) const;

    // For the documents of TextEdits, which have no property for the line height.
    Q_INVOKABLE void setLineHeightOf(QQuickTextDocument* text) const;

    bool operator==(const TextStyle&) const = default;

private:
    QFont m_font;
    qreal m_lineHeight = 0;
    QColor m_color;
};
