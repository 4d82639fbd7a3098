#pragma once

// Sets the design's font and colours as Qt's defaults, so that views without their own don't use
// the system's colours.
void applyToolkitTheme();
