#pragma once

// Opens the desktop's settings, where users allow programs to use the camera, for example. Returns
// false if there is no known settings program.
bool openAppSettings();
