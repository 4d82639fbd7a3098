#pragma once

#include "core/async/stream.h"

// The system's dialogs for choosing files. While one is open the window takes no input.
class FilePickerService {
    ValuePublisher<bool> m_isActive{false};

public:
    const ValueStream<bool> isActive = m_isActive;

    // For whoever opens and closes a dialog.
    void setActive(bool isActive) const { m_isActive.set(isActive); }
};
