/*
 * Bundles button styles, text styles, colours and a size into two value types for QML. Their
 * properties are constant and send no change signal, so a new look means handing QML a new value.
 */
#pragma once

#include "core/ui/theme/button_themes.h"

// For icon buttons over pictures and media.
struct OverlayIconButtonTheme {
    Q_GADGET
    QML_VALUE_TYPE(overlayIconButtonTheme)
    THEME_VALUE(AppButtonStyle, buttonStyle);
    THEME_VALUE(qreal, iconSize);
    THEME_VALUE(QColor, backgroundColor);
    THEME_VALUE(QColor, dimColor);

    bool operator==(const OverlayIconButtonTheme&) const = default;
};

struct ImageCropTheme {
    Q_GADGET
    QML_VALUE_TYPE(imageCropTheme)
    THEME_VALUE(TextStyle, titleStyle);
    THEME_VALUE(QColor, backgroundColor);
    THEME_VALUE(QColor, overlayColor);
    THEME_VALUE(AppButtonStyle, buttonStyle);

    bool operator==(const ImageCropTheme&) const = default;
};
