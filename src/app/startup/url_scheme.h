#pragma once

#include <QString>

// Whether the desktop knows this program by the entry that was installed with it.
bool isInstalled();

// Lets the desktop open links such as "orvo://notification" with this program. A failure is only
// logged.
void registerUrlScheme(const QString& applicationsFolder, const QString& executable);

// Removes the entry that another copy of the program has registered in the user's folder.
void removeUrlScheme(const QString& applicationsFolder);

// The icon that the desktop's menus and notifications show for this program.
void installIcon(const QString& dataFolder);
