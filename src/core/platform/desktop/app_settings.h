#pragma once

// Opens the desktop's settings, where people give programs access to the camera and the like.
// False when there are none.
bool openAppSettings();
