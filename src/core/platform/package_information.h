#pragma once

#include <QString>

// The program's names and version.
struct PackageInformation {
    QString appName;
    QString packageName;
    QString version;
    QString buildNumber;
};
