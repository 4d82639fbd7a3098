/*
 * Chooses a control's colour for its current state and derives button styles with another text
 * style.
 */
#include "core/ui/theme/button_themes.h"

QColor StateColors::resolveStateColor(
    bool isEnabled, bool isHoveredOrPressed, bool isSelected) const
{
    if (!isEnabled)
        return disabled;
    if (isHoveredOrPressed && hoveredOrPressed.isValid())
        return hoveredOrPressed;
    if (isSelected && selected.isValid())
        return selected;
    return normal;
}

AppButtonStyle AppButtonStyle::withTextStyle(const TextStyle& style) const
{
    AppButtonStyle copy = *this;
    copy.textStyle = style;
    // Replaces the original's radius, so set a different one on the result.
    copy.cornerRadius = 12;
    return copy;
}
