#pragma once

#include "core/domain/open_interlocutor.h"
#include "core/domain/router_location_holder.h"
#include "core/platform/desktop/app_lifecycle_holder.h"
#include "core/platform/files/file_picker_service.h"

#include <memory>

class RoutedInterlocutor : public OpenInterlocutorHolder {
public:
    // Takes it from the path of what the window shows, which the user may not look at.
    void follow(const QString& location, bool isWindowLookedAt) const;
};

// Keeps it up to date for as long as the subscription lives.
struct TrackOpenInterlocutorUseCase {
    std::shared_ptr<RouterLocationHolder> router;
    std::shared_ptr<AppLifecycleHolder> lifecycle;
    std::shared_ptr<FilePickerService> files; // whose dialogs cover the window
    std::shared_ptr<RoutedInterlocutor> open;

    Subscription operator()() const;
};
