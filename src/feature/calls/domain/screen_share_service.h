#pragma once

// Shows a window or a screen to the others in the active call.
class ScreenShareService {
public:
    virtual ~ScreenShareService() = default;

    virtual void stopScreenShare() = 0;
};
