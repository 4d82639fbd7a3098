#pragma once

#include "feature/conversations/infrastructure/arriving_texts.h"

// What becomes of the texts of a signed-in session. Each handler works while its subscription
// lives. A text is acknowledged once it is stored, so that the server sends the others again.

struct IncomingMessageHandler {
    std::shared_ptr<MessageAckTracker> tracker;
    std::shared_ptr<ArrivingTexts> texts;

    [[nodiscard]] Subscription operator()() const;
};

// Texts that the user sent from another device.
struct ForwardedMessageHandler {
    std::shared_ptr<MessageAckTracker> tracker;
    std::shared_ptr<ArrivingTexts> texts;

    [[nodiscard]] Subscription operator()() const;
};

// Texts that the server doesn't deliver.
struct ServerErrorHandler {
    std::shared_ptr<MessageAckTracker> tracker;

    [[nodiscard]] Subscription operator()() const;
};
