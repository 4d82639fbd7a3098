#pragma once

#include <QString>

// Whether the desktop knows an installed Orvo: this program or another copy.
bool hasInstalledEntry();

// Whether the desktop uses the desktop entry that was installed with this program.
bool isInstalled();

// Lets the desktop open links such as "orvo://notification" with this program. Failures are only
// logged.
void registerUrlScheme(const QString& applicationsFolder, const QString& executable);

// Removes the desktop entry that another copy of the program has written to the user's folder.
void removeUrlScheme(const QString& applicationsFolder);

// Installs the icon that the desktop's menus and notifications show for this program.
void installIcon(const QString& dataFolder);
