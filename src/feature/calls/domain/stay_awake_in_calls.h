#pragma once

#include "core/platform/desktop/awake_screen.h"
#include "feature/calls/domain/meeting_service.h"

#include <QCoreApplication>

// Keeps the computer from suspending by itself during a call, even if no view shows the call.
struct StayAwakeInCallsUseCase {
    std::shared_ptr<MeetingService> meetings;

    Subscription operator()() const
    {
        return meetings->activeMeeting.subscribe(
            [inhibition = Subscription()](const auto& active) mutable {
                const QString reason
                    = QCoreApplication::translate("StayAwakeInCalls", "A call is in progress.");
                inhibition = active ? keepComputerAwake(reason) : Subscription();
            });
    }
};
