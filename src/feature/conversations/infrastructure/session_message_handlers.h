#pragma once

#include "feature/conversations/infrastructure/arriving_texts.h"

// Handlers for the texts of a signed-in session, each active until its subscription ends. A text is
// acknowledged once it is stored; until then the server resends it.

struct IncomingMessageHandler {
    std::shared_ptr<MessageAckTracker> tracker;
    std::shared_ptr<ArrivingTexts> texts;

    [[nodiscard]] Subscription operator()() const;
};

// Stores texts that the user sent from another device.
struct ForwardedMessageHandler {
    std::shared_ptr<MessageAckTracker> tracker;
    std::shared_ptr<ArrivingTexts> texts;

    [[nodiscard]] Subscription operator()() const;
};

// Logs and acknowledges errors for texts that the server refused.
struct ServerErrorHandler {
    std::shared_ptr<MessageAckTracker> tracker;

    [[nodiscard]] Subscription operator()() const;
};
