/*
 * Value types for the look of calls: the incoming call, avatars, the banner and the pagination.
 * AppTheme::fillCalls() fills them, and two values are equal if all their fields are.
 */
#pragma once

#include "core/ui/theme/text_style.h"
#include "core/ui/theme/theme_value.h"

struct IncomingCallTheme {
    Q_GADGET
    QML_VALUE_TYPE(incomingCallTheme)
    THEME_VALUE(TextStyle, titleStyle);
    THEME_VALUE(TextStyle, nameStyle);
    THEME_VALUE(TextStyle, detailStyle);
    // Gets the same style as `detailStyle` at present.
    THEME_VALUE(TextStyle, detailAltStyle);
    THEME_VALUE(TextStyle, buttonLabelStyle);
    THEME_VALUE(TextStyle, noteStyle);

    bool operator==(const IncomingCallTheme&) const = default;
};

// The size of the participants' avatars, in logical pixels.
struct CallAvatarTheme {
    Q_GADGET
    QML_VALUE_TYPE(callAvatarTheme)
    THEME_VALUE(qreal, size);

    bool operator==(const CallAvatarTheme&) const = default;
};

struct CallBannerTheme {
    Q_GADGET
    QML_VALUE_TYPE(callBannerTheme)
    THEME_VALUE(TextStyle, style);

    bool operator==(const CallBannerTheme&) const = default;
};

// In logical pixels; phones get smaller controls and narrower gaps than desktops.
struct CallPaginationTheme {
    Q_GADGET
    QML_VALUE_TYPE(callPaginationTheme)
    THEME_VALUE(qreal, controlSize);
    THEME_VALUE(qreal, spacing);

    bool operator==(const CallPaginationTheme&) const = default;
};
