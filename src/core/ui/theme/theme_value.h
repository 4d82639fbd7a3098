#pragma once

#include "core/platform/mobile_platform.h"

#include <QtQml/qqmlregistration.h>

// The design has different sizes for desktops and phones.
enum class DesignLayout { desktop, phone };

inline DesignLayout platformLayout()
{
    return isMobilePlatform() ? DesignLayout::phone : DesignLayout::desktop;
}

// Declares a field of a theme that QML can read, too.
#define THEME_VALUE(type, name)                                                                    \
    Q_PROPERTY(type name MEMBER name CONSTANT)                                                     \
public:                                                                                            \
    type name { }
