#pragma once

#include "core/api/api_result.h"
#include "core/platform/capture/screen_sources.h"

// The window or screen can't be shared now.
class ScreenShareFailure : public AppFailure { };

// This desktop doesn't support screen sharing.
class ScreenShareUnsupported : public AppFailure { };

// The user has cancelled the request, or the call has ended.
class ScreenShareCancelled : public AppFailure { };

// Shares a window or a screen with the other participants of the active call.
class ScreenShareService {
public:
    virtual ~ScreenShareService() = default;

    // Whether the desktop has its own dialog for choosing a source. Then windows() and screens()
    // return nothing.
    virtual bool isChosenByDesktop() const = 0;

    virtual Task<std::vector<ScreenSource>> windows() = 0;
    virtual Task<std::vector<ScreenSource>> screens() = 0;

    // Replaces the window or screen that is shared now, as soon as `source` delivers a picture. If
    // `source` is empty, the desktop asks the user.
    virtual Task<ApiResult<>> startScreenShare(QString source) = 0;
    virtual void stopScreenShare() = 0;
};
