#pragma once

#include <QtQml/qqmlregistration.h>

// The design has two sets of sizes. This program runs on desktops, which always take theirs.
enum class DesignLayout { desktop, phone };

// A field of a theme's value that views can read too.
#define THEME_VALUE(type, name)                                                                    \
    Q_PROPERTY(type name MEMBER name CONSTANT)                                                     \
public:                                                                                            \
    type name { }
