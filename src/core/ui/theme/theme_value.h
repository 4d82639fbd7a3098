#pragma once

#include "core/platform/mobile_platform.h"

#include <QtQml/qqmlregistration.h>

// The design has two sets of sizes.
enum class DesignLayout { desktop, phone };

inline DesignLayout platformLayout()
{
    return isMobilePlatform() ? DesignLayout::phone : DesignLayout::desktop;
}

// A field of a theme's value that views can read too.
#define THEME_VALUE(type, name)                                                                    \
    Q_PROPERTY(type name MEMBER name CONSTANT)                                                     \
public:                                                                                            \
    type name { }
