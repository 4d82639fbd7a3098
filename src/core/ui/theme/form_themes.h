/*
 * Value types for input fields and the date picker, filled by AppTheme::fillForms(). The small
 * ones, for insets, cursors and decorations, are parts of the larger ones and therefore come
 * first. Dialogs use the insets, too.
 */
#pragma once

#include "core/ui/theme/text_style.h"
#include "core/ui/theme/theme_value.h"

// The order is left, top, right, bottom, and the theme relies on it by listing plain numbers: {24,
// 32, 24, 24} has its 32 at the top. Reordering the fields would move paddings without an error.
struct Insets {
    Q_GADGET
    QML_VALUE_TYPE(insets)
    THEME_VALUE(qreal, left);
    THEME_VALUE(qreal, top);
    THEME_VALUE(qreal, right);
    THEME_VALUE(qreal, bottom);

    bool operator==(const Insets&) const = default;
};

// If `height` is 0, the cursor is as high as the text.
struct CursorStyle {
    Q_GADGET
    QML_VALUE_TYPE(cursorStyle)
    THEME_VALUE(qreal, width);
    THEME_VALUE(qreal, height);
    THEME_VALUE(QColor, color);

    bool operator==(const CursorStyle&) const = default;
};

// For text fields with a label.
struct FormFieldTheme {
    Q_GADGET
    QML_VALUE_TYPE(formFieldTheme)
    THEME_VALUE(TextStyle, floatingLabelStyle);
    // Already contains the error colour.
    THEME_VALUE(TextStyle, errorStyle);
    THEME_VALUE(TextStyle, inputStyle);
    THEME_VALUE(TextStyle, optionalSuffixStyle);
    THEME_VALUE(CursorStyle, cursor);

    bool operator==(const FormFieldTheme&) const = default;
};

// The border has one colour for all states, unlike ButtonBorder with its StateColors.
struct FieldDecoration {
    Q_GADGET
    QML_VALUE_TYPE(fieldDecoration)
    THEME_VALUE(qreal, cornerRadius);
    THEME_VALUE(qreal, borderWidth);
    THEME_VALUE(QColor, borderColor);

    bool operator==(const FieldDecoration&) const = default;
};

// For fields with free texts: search, descriptions and the message composer.
struct TextFieldTheme {
    Q_GADGET
    QML_VALUE_TYPE(textFieldTheme)
    THEME_VALUE(CursorStyle, cursor);
    THEME_VALUE(FieldDecoration, decoration);
    THEME_VALUE(TextStyle, inputStyle);
    // The input style in another colour, so that both have the same line height.
    THEME_VALUE(TextStyle, hintStyle);
    THEME_VALUE(Insets, contentPadding);

    bool operator==(const TextFieldTheme&) const = default;
};

struct DateFieldTextStyle {
    Q_GADGET
    QML_VALUE_TYPE(dateFieldTextStyle)
    THEME_VALUE(TextStyle, style);

    bool operator==(const DateFieldTextStyle&) const = default;
};

struct DatePickerTheme {
    Q_GADGET
    QML_VALUE_TYPE(datePickerTheme)
    THEME_VALUE(TextStyle, headerStyle);
    THEME_VALUE(TextStyle, monthStyle);
    THEME_VALUE(TextStyle, weekdayStyle);
    THEME_VALUE(TextStyle, dayStyle);
    THEME_VALUE(TextStyle, yearStyle);

    bool operator==(const DatePickerTheme&) const = default;
};
