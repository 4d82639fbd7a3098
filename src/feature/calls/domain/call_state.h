#pragma once

#ifndef Q_MOC_RUN
#include <cstdint>
#endif

// What a call is to the user.
enum class CallState : std::uint8_t {
    // Somebody calls, and the window says so.
    offered,
    joining,
    notJoined, // one can try again
    missed, // was over before one had joined

    // The user is in it.
    calling, // until somebody comes
    crossing, // has left an own call for it, which the other one may have answered as well
    standing,
    deserted, // all others have left, or lost their connection
};
