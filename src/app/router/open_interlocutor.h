#pragma once

#include "core/domain/open_interlocutor.h"
#include "core/domain/router_location_holder.h"
#include "core/platform/desktop/app_lifecycle_holder.h"
#include "core/platform/files/file_picker_service.h"

#include <memory>

class RoutedInterlocutor : public OpenInterlocutorHolder {
public:
    // Updates the open interlocutor. `location` is the location of the topmost page or dialog.
    void follow(const QString& location, bool isWindowActive) const;
};

// Updates `open` until the subscription is destroyed.
struct TrackOpenInterlocutorUseCase {
    std::shared_ptr<RouterLocationHolder> router;
    std::shared_ptr<AppLifecycleHolder> lifecycle;
    std::shared_ptr<FilePickerService> files; // its dialogs cover the window
    std::shared_ptr<RoutedInterlocutor> open;

    Subscription operator()() const;
};
