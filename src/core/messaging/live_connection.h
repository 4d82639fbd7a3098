#pragma once

#include "core/async/stream.h"

// The connection over which the user is signed in. This is the only source for whether Orvo is
// connected.
struct LiveConnection {
    // Identifies the current connection; 0 while there is none. The server's sequence numbers, for
    // example of texts, are valid for one connection: compare this number before you use one later.
    ValueStream<int> number;

    bool isConnected() const { return number.value() != 0; }
};
