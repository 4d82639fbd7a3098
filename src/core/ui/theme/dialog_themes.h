/*
 * Value types for dialogs, their shadows, snackbars and error views. They hold data only:
 * AppTheme::fillDialogs() chooses the numbers and colours. Insets and the text style come in
 * through the header for forms.
 */
#pragma once

#include "core/ui/theme/form_themes.h"

// fillDialogs() lists these values without names, so they must keep their order. Swapping two of
// the numbers here would compile and silently change every shadow.
struct ShadowSpec {
    Q_GADGET
    QML_VALUE_TYPE(shadowSpec)
    THEME_VALUE(qreal, offsetY);
    THEME_VALUE(qreal, blur);
    THEME_VALUE(qreal, spread);
    THEME_VALUE(QColor, color);

    bool operator==(const ShadowSpec&) const = default;
};

struct DialogFrameTheme {
    Q_GADGET
    QML_VALUE_TYPE(dialogFrameTheme)
    THEME_VALUE(TextStyle, titleStyle);
    THEME_VALUE(Insets, contentPadding);
    // The minimum distance from the window's edges.
    THEME_VALUE(Insets, insetPadding);
    // 24 on desktops and 12 on phones.
    THEME_VALUE(qreal, cornerRadius);

    bool operator==(const DialogFrameTheme&) const = default;
};

// For small dialogs, such as the dialog that adds a contact.
struct DialogTextStyles {
    Q_GADGET
    QML_VALUE_TYPE(dialogTextStyles)
    THEME_VALUE(TextStyle, titleStyle);
    THEME_VALUE(TextStyle, bodyStyle);

    bool operator==(const DialogTextStyles&) const = default;
};

// The text styles already contain the colour of their kind, so only the background is a separate
// colour.
struct SnackbarKindColors {
    Q_GADGET
    QML_VALUE_TYPE(snackbarKindColors)
    THEME_VALUE(QColor, background);
    THEME_VALUE(TextStyle, textStyle);
    // Empty if this kind of message has no details.
    THEME_VALUE(TextStyle, detailStyle);

    bool operator==(const SnackbarKindColors&) const = default;
};

struct SnackbarColors {
    Q_GADGET
    QML_VALUE_TYPE(snackbarColors)
    THEME_VALUE(SnackbarKindColors, error);
    THEME_VALUE(SnackbarKindColors, info);
    THEME_VALUE(SnackbarKindColors, success);

    bool operator==(const SnackbarColors&) const = default;
};

struct ErrorViewTheme {
    Q_GADGET
    QML_VALUE_TYPE(errorViewTheme)
    THEME_VALUE(TextStyle, textStyle);
    THEME_VALUE(TextStyle, linkStyle);
    THEME_VALUE(QColor, iconColor);

    bool operator==(const ErrorViewTheme&) const = default;
};
