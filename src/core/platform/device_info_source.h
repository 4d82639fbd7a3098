#pragma once

#include <QString>

// The machine and its operating system.
struct DeviceInfoSource {
    QString machineId; // empty when the machine has none
    QString systemName;
    int majorVersion = 0;
    int minorVersion = 0;
};
