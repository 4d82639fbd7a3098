#pragma once

#include "core/async/stream.h"

// The connection over which the user is signed in. Whoever wants to know whether Orvo is connected
// asks this, and nothing else.
struct LiveConnection {
    // Tells one connection from the next; 0 while there is none. What the server numbers, such as
    // texts, has its number on one connection only: who answers later than at once compares this
    // first.
    ValueStream<int> number;

    bool isThere() const { return number.value() != 0; }
};
