#pragma once

#include "core/async/stream.h"

#include <QString>

// The path of the topmost page or dialog that the user has opened, such as
// "/conversations/chat/15/2".
class RouterLocationHolder {
    ValuePublisher<QString> m_location{QStringLiteral("/")};

public:
    const ValueStream<QString> location = m_location;

    // Called by the router when it has shown a page.
    void moveTo(const QString& path) const { m_location.set(path); }
};
