#pragma once

#include "core/async/stream.h"

#include <QUrl>

// Links of the program's own scheme, such as "orvo://open/conversations".
class DeepLinkHolder {
    StreamPublisher<QUrl> m_links;

public:
    std::optional<QUrl> initialLink; // with which the program was started
    const Stream<QUrl> links = m_links; // that came later, from a second start or a notification

    void receive(const QUrl& link) const { m_links.publish(link); }
};
