#pragma once

#include <QString>

// What the program is called and which build of it runs.
struct PackageInformation {
    QString appName;
    QString packageName;
    QString version;
    QString buildNumber;
};
