#pragma once

#include <QString>

// Lets the desktop open links such as "orvo://notification" with this program. A failure is only
// logged.
void registerUrlScheme(const QString& applicationsFolder, const QString& executable);

// The icon that the desktop's menus and notifications show for this program.
void installIcon(const QString& dataFolder);
