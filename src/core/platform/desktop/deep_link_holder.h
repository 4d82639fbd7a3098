#pragma once

#include "core/async/stream.h"

#include <QUrl>

// Passes on links with the program's own scheme, such as "orvo://open/conversations".
class DeepLinkHolder {
    StreamPublisher<QUrl> m_links;

public:
    std::optional<QUrl> initialLink; // the link that the program was started with

    // Must be called with links from notifications, and from further starts of the program.
    void receive(const QUrl& link) const { m_links.publish(link); }

    // The first listener gets `initialLink` at once.
    [[nodiscard]] Subscription watchDeepLinks(const Stream<QUrl>::Listener& listener)
    {
        if (const auto initial = std::exchange(initialLink, std::nullopt))
            listener(*initial);
        return m_links.subscribe(listener);
    }
};
