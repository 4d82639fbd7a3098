/*
 * Translates the app's theme into a QPalette and a font and installs both for the whole
 * application.
 */
#include "core/ui/theme/toolkit_theme.h"

#include "core/ui/theme/app_theme.h"

#include <QGuiApplication>
#include <QPalette>

void applyToolkitTheme()
{
    const AppTheme theme;
    // By position: window text, button, light, dark, mid, text, bright text, base, window.
    QPalette palette(theme.textDark, theme.white, theme.white, theme.greyBorder, theme.greyText,
        theme.textDark, theme.white, theme.white, theme.greyBackground);
    palette.setColor(QPalette::Highlight, theme.selectedText);
    palette.setColor(QPalette::HighlightedText, theme.textDark);
    palette.setColor(QPalette::PlaceholderText, theme.darkGrey);
    QGuiApplication::setPalette(palette);
    QGuiApplication::setFont(AppTextStyles().regular14.font());
}
