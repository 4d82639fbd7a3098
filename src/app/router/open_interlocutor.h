#pragma once

#include "app/router/router_location_holder.h"
#include "core/domain/interlocutor.h"

#include <memory>

// The conversation that the user looks at, for notifications and sounds.
struct OpenInterlocutorHolder {
    ValueStream<std::optional<Interlocutor>> chat{std::nullopt};
    ValueStream<std::optional<Interlocutor>> chatOrProfile{std::nullopt};
};

// Derives it from the router's location for as long as the subscription lives.
struct TrackOpenInterlocutorUseCase {
    std::shared_ptr<RouterLocationHolder> router;
    std::shared_ptr<OpenInterlocutorHolder> open;

    Subscription operator()() const;
};

struct WatchOpenInterlocutorUseCase {
    std::shared_ptr<OpenInterlocutorHolder> open;

    const ValueStream<std::optional<Interlocutor>>& operator()() const { return open->chat; }
};
