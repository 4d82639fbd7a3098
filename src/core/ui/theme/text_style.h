#pragma once

#include <QColor>
#include <QFont>
#include <QQuickTextDocument>
#include <QtQml/qqmlregistration.h>

// How a text looks. An empty style sets nothing: such a text looks like the text around it.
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

    // The part of the line height that belongs above the letters, where Qt puts none.
    qreal halfLeading() const;

    // How far a document with this line height puts the letters too low.
    qreal documentShift() const;

    Q_INVOKABLE TextStyle withColor(const QColor& color) const;
    Q_INVOKABLE TextStyle withWeight(int weight) const;
    // The ratio is that of line height to font size.
    Q_INVOKABLE TextStyle withLineHeightRatio(qreal ratio) const;

    // For texts that have no line height of their own, such as those that can be selected.
    Q_INVOKABLE void setLineHeightOf(QQuickTextDocument* text) const;

    bool operator==(const TextStyle&) const = default;

private:
    QFont m_font;
    qreal m_lineHeight = 0;
    QColor m_color;
};
