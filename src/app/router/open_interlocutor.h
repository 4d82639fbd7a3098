#pragma once

#include "app/router/router_location_holder.h"
#include "core/domain/interlocutor.h"

#include <memory>

// The conversation that the user looks at, for notifications and sounds.
class OpenInterlocutorHolder {
    ValuePublisher<std::optional<Interlocutor>> m_chat{std::nullopt};
    ValuePublisher<std::optional<Interlocutor>> m_chatOrProfile{std::nullopt};

public:
    const ValueStream<std::optional<Interlocutor>> chat = m_chat;
    const ValueStream<std::optional<Interlocutor>> chatOrProfile = m_chatOrProfile;

    // Derives both from the path of what the window shows.
    void follow(const QString& location) const;
};

// Keeps it up to date for as long as the subscription lives.
struct TrackOpenInterlocutorUseCase {
    std::shared_ptr<RouterLocationHolder> router;
    std::shared_ptr<OpenInterlocutorHolder> open;

    Subscription operator()() const;
};

struct WatchOpenInterlocutorUseCase {
    std::shared_ptr<OpenInterlocutorHolder> open;

    const ValueStream<std::optional<Interlocutor>>& operator()() const { return open->chat; }
};
