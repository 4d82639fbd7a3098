#pragma once

#ifndef Q_MOC_RUN
#include <cstdint>
#endif

// The state of a call from the user's point of view.
enum class CallState : std::uint8_t {
    // The window shows an incoming call.
    offered,
    joining,
    joinFailed, // the user can try again
    missed, // ended before the user had joined

    // The user is in the call.
    calling, // no other participant has joined yet
    crossing, // two users have called each other and may be in different rooms
    established,
    abandoned, // all other participants have left or lost their connection
};
