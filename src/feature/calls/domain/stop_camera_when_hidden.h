#pragma once

#include "core/platform/desktop/out_of_sight.h"
#include "feature/calls/domain/meeting_device_service.h"

// On phones, switches the camera off when the user has left the program.
struct StopCameraWhenHiddenUseCase {
    std::shared_ptr<MeetingDeviceService> devices;
    std::shared_ptr<DesktopWindowService> window;
    std::shared_ptr<Clock> clock;

    Subscription operator()() const
    {
        return whenOutOfSight(
            *window, clock, [devices = devices] { devices->setCameraEnabled(false); });
    }
};
