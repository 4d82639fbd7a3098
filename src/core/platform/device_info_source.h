#pragma once

#include <QString>

// The machine and its operating system.
struct DeviceInfoSource {
    QString machineId; // empty if the machine has none
    QString systemName;
    int majorVersion = 0;
    int minorVersion = 0;
};
