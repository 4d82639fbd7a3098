#pragma once

#include "core/async/stream.h"

// The system's dialogs for choosing files. While one is open the window takes no input.
struct FilePickerService {
    ValueStream<bool> isActive{false};
};
