/*
 * Value types for navigation, lists, invitations, loading placeholders and scrollbars.
 * AppTheme::fillLists() fills them, choosing between desktop and phone styles where these differ.
 * They have no behaviour apart from comparing all their fields.
 */
#pragma once

#include "core/ui/theme/text_style.h"
#include "core/ui/theme/theme_value.h"

// The entries of the main navigation.
struct NavigationItemTheme {
    Q_GADGET
    QML_VALUE_TYPE(navigationItemTheme)
    THEME_VALUE(TextStyle, selectedStyle);
    THEME_VALUE(TextStyle, normalStyle);
    THEME_VALUE(TextStyle, disabledStyle);

    bool operator==(const NavigationItemTheme&) const = default;
};

// The title and the details each have heavier variants, so a view can stress an entry by switching
// styles instead of changing a font itself.
struct ListItemTextStyles {
    Q_GADGET
    QML_VALUE_TYPE(listItemTextStyles)
    THEME_VALUE(TextStyle, titleStyle);
    THEME_VALUE(TextStyle, titleStrongStyle);
    THEME_VALUE(TextStyle, detailStyle);
    THEME_VALUE(TextStyle, detailSemiBoldStyle);
    THEME_VALUE(TextStyle, detailBoldStyle);
    THEME_VALUE(TextStyle, secondTitleStyle);
    THEME_VALUE(TextStyle, timeStyle);

    bool operator==(const ListItemTextStyles&) const = default;
};

// Wraps a single style in a type of its own, so it can gain fields without a change to AppTheme's
// properties.
struct ConversationListTextStyle {
    Q_GADGET
    QML_VALUE_TYPE(conversationListTextStyle)
    THEME_VALUE(TextStyle, style);

    bool operator==(const ConversationListTextStyle&) const = default;
};

// For selection trees and the canvas of an organization's groups.
struct HoverItemTheme {
    Q_GADGET
    QML_VALUE_TYPE(hoverItemTheme)
    THEME_VALUE(QColor, panelColor);
    THEME_VALUE(QColor, secondaryPanelColor);
    THEME_VALUE(TextStyle, headerStyle);
    THEME_VALUE(TextStyle, itemStyle);
    THEME_VALUE(TextStyle, disabledItemStyle);

    bool operator==(const HoverItemTheme&) const = default;
};

// On both layouts, these get the same styles as the title, name and details of an incoming call.
// They are set separately, so a change to one doesn't reach the other.
struct InvitationItemTextStyles {
    Q_GADGET
    QML_VALUE_TYPE(invitationItemTextStyles)
    THEME_VALUE(TextStyle, titleStyle);
    THEME_VALUE(TextStyle, nameStyle);
    THEME_VALUE(TextStyle, bodyStyle);

    bool operator==(const InvitationItemTextStyles&) const = default;
};

// For placeholders that are shown while data is being loaded.
struct SkeletonColors {
    Q_GADGET
    QML_VALUE_TYPE(skeletonColors)
    THEME_VALUE(QColor, baseColor);
    // Partly transparent in the theme, so its final look depends on the colour below it.
    THEME_VALUE(QColor, highlightColor);

    bool operator==(const SkeletonColors&) const = default;
};

// Only the thickness and the colour have an active variant. The theme makes the active bar thicker
// and darker.
struct ScrollbarStyle {
    Q_GADGET
    QML_VALUE_TYPE(scrollbarStyle)
    THEME_VALUE(bool, alwaysVisible);
    THEME_VALUE(qreal, thickness);
    THEME_VALUE(QColor, color);
    // While the thumb is hovered, dragged or pressed.
    THEME_VALUE(qreal, activeThickness);
    THEME_VALUE(QColor, activeColor);

    bool operator==(const ScrollbarStyle&) const = default;
};
