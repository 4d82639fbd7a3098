#pragma once

#include "core/async/task.h"
#include "core/platform/files/platform_file.h"

// The picture as a JPEG file or, where that is larger or can't show it, as it is.
Task<PlatformAbstractFile> convertImageAttachment(PlatformAbstractFile file);
