#pragma once

#include "core/async/stream.h"

#include <QUrl>

// Links of the program's own scheme, such as "orvo://open/conversations".
class DeepLinkHolder {
    StreamPublisher<QUrl> m_links;

public:
    std::optional<QUrl> initialLink; // with which the program was started

    // From a second start or a notification.
    void receive(const QUrl& link) const { m_links.publish(link); }

    // The link that started the program comes first.
    [[nodiscard]] Subscription watchDeepLinks(const Stream<QUrl>::Listener& listener)
    {
        if (const auto initial = std::exchange(initialLink, std::nullopt))
            listener(*initial);
        return m_links.subscribe(listener);
    }
};
