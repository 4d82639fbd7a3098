#pragma once

#include "core/ui/theme/text_style.h"
#include "core/ui/theme/theme_value.h"

// The colours for the states of a control. If `hoveredOrPressed` or `selected` is invalid, that
// state looks like `normal`.
struct StateColors {
    Q_GADGET
    QML_VALUE_TYPE(stateColors)
    Q_PROPERTY(bool given READ isGiven CONSTANT)
    THEME_VALUE(QColor, normal);
    THEME_VALUE(QColor, disabled);
    THEME_VALUE(QColor, hoveredOrPressed);
    THEME_VALUE(QColor, selected);

    bool isGiven() const { return normal.isValid(); }

    // If several states apply, returns the colour of the first one in this order: disabled, hovered
    // or pressed, selected.
    Q_INVOKABLE QColor resolveStateColor(
        bool isEnabled, bool isHoveredOrPressed, bool isSelected = false) const;

    bool operator==(const StateColors&) const = default;
};

struct ButtonBorder {
    Q_GADGET
    QML_VALUE_TYPE(buttonBorder)
    THEME_VALUE(StateColors, colors);
    THEME_VALUE(qreal, width);

    bool operator==(const ButtonBorder&) const = default;
};

// The look of a button. Missing values are taken from the button's surroundings.
struct AppButtonStyle {
    Q_GADGET
    QML_VALUE_TYPE(appButtonStyle)
    THEME_VALUE(TextStyle, textStyle);
    THEME_VALUE(StateColors, foreground);
    THEME_VALUE(StateColors, background);
    THEME_VALUE(ButtonBorder, border);
    Q_PROPERTY(qreal cornerRadius MEMBER cornerRadius CONSTANT)

public:
    qreal cornerRadius = 12;

    Q_INVOKABLE AppButtonStyle withTextStyle(const TextStyle& style) const;

    bool operator==(const AppButtonStyle&) const = default;
};

// One kind of button in two sizes.
struct ButtonVariantTheme {
    Q_GADGET
    QML_VALUE_TYPE(buttonVariantTheme)
    THEME_VALUE(AppButtonStyle, small);
    THEME_VALUE(AppButtonStyle, large);

    bool operator==(const ButtonVariantTheme&) const = default;
};

struct ListButtonTheme {
    Q_GADGET
    QML_VALUE_TYPE(listButtonTheme)
    THEME_VALUE(AppButtonStyle, style);

    bool operator==(const ListButtonTheme&) const = default;
};

struct MicroButtonColors {
    Q_GADGET
    QML_VALUE_TYPE(microButtonColors)
    THEME_VALUE(QColor, normal);
    THEME_VALUE(QColor, hovered);
    THEME_VALUE(QColor, content);

    bool operator==(const MicroButtonColors&) const = default;
};

struct MicroButtonTheme {
    Q_GADGET
    QML_VALUE_TYPE(microButtonTheme)
    THEME_VALUE(AppButtonStyle, style);
    THEME_VALUE(QColor, disabledFill);
    THEME_VALUE(MicroButtonColors, yellow);
    THEME_VALUE(MicroButtonColors, green);
    THEME_VALUE(MicroButtonColors, red);
    THEME_VALUE(MicroButtonColors, violet);

    bool operator==(const MicroButtonTheme&) const = default;
};
