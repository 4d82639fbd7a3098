#pragma once

#include "core/async/task.h"
#include "core/platform/files/platform_file.h"

// Converts a picture to a JPEG file. Returns the file unchanged if it isn't a picture, or if JPEG
// would be larger or can't show its animation or transparency.
Task<PlatformAbstractFile> convertImageAttachment(PlatformAbstractFile file);
