#pragma once

#include "core/async/stream.h"

#include <QUrl>

// Links of the program's own scheme, such as "orvo://open/conversations".
struct DeepLinkHolder {
    std::optional<QUrl> initialLink; // with which the program was started
    Stream<QUrl> links; // that came later, from a second start or a notification
};
