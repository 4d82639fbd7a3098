#pragma once

#include "core/async/stream.h"

#include <QString>

// The path of the page or dialog on top, such as "/conversations/chat/15/2".
struct RouterLocationHolder {
    ValueStream<QString> location{QStringLiteral("/")};
};
