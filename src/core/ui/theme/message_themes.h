/*
 * Bundles the colours, text styles and button styles of messages into value types for QML.
 * THEME_VALUE declares a field as a public member and a constant property together, so a field
 * that C++ leaves alone reaches QML value-initialized. The defaulted comparisons go field by
 * field, so two themes differ as soon as one field does.
 */
#pragma once

#include "core/ui/theme/button_themes.h"

struct MessageBubbleColors {
    Q_GADGET
    QML_VALUE_TYPE(messageBubbleColors)
    THEME_VALUE(QColor, background);
    THEME_VALUE(QColor, border);
    THEME_VALUE(QColor, text);
    THEME_VALUE(QColor, accent);
    THEME_VALUE(QColor, divider);

    // Public although Q_GADGET switches the access to private, because THEME_VALUE switches it
    // back.
    bool operator==(const MessageBubbleColors&) const = default;
};

// For the cards inside a bubble, such as link previews.
struct MessageBubbleTextStyles {
    Q_GADGET
    QML_VALUE_TYPE(messageBubbleTextStyles)
    THEME_VALUE(TextStyle, titleStyle);
    THEME_VALUE(TextStyle, bodyStyle);
    THEME_VALUE(QColor, cardBackground);
    THEME_VALUE(QColor, secondaryColor);

    bool operator==(const MessageBubbleTextStyles&) const = default;
};

// For the time and status lines of messages.
struct MessageMetaTextStyles {
    Q_GADGET
    QML_VALUE_TYPE(messageMetaTextStyles)
    THEME_VALUE(TextStyle, strongStyle);
    THEME_VALUE(TextStyle, plainStyle);

    bool operator==(const MessageMetaTextStyles&) const = default;
};

struct MessageTextTheme {
    Q_GADGET
    QML_VALUE_TYPE(messageTextTheme)
    THEME_VALUE(TextStyle, style);

    bool operator==(const MessageTextTheme&) const = default;
};

struct AttachmentTileTheme {
    Q_GADGET
    QML_VALUE_TYPE(attachmentTileTheme)
    THEME_VALUE(AppButtonStyle, greyTile);
    THEME_VALUE(AppButtonStyle, whiteTile);
    THEME_VALUE(AppButtonStyle, translucentButton);

    bool operator==(const AttachmentTileTheme&) const = default;
};
