#pragma once

#include "core/api/api_result.h"
#include "core/platform/capture/screen_sources.h"

// Nothing can be shown now.
class ScreenShareFailure : public AppFailure { };

// This desktop never shows anything.
class ScreenShareUnsupported : public AppFailure { };

// The user, or the end of the call, was faster.
class ScreenShareGivenUp : public AppFailure { };

// Shows a window or a screen to the others in the active call.
class ScreenShareService {
public:
    virtual ~ScreenShareService() = default;

    // Some desktops ask the user themselves. There are no sources then.
    virtual bool isChosenByDesktop() const = 0;

    virtual Task<std::vector<ScreenSource>> windows() = 0;
    virtual Task<std::vector<ScreenSource>> screens() = 0;

    // Takes the place of what is shown, as soon as there is a first picture. Without a source the
    // desktop asks the user for one.
    virtual Task<ApiResult<>> startScreenShare(QString source) = 0;
    virtual void stopScreenShare() = 0;
};
