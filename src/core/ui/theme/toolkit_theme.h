#pragma once

// Gives the toolkit the design's font and colours for all that sets none, whatever the system's
// own colours are.
void applyToolkitTheme();
