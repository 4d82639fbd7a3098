#pragma once

#include <QObject>

#ifndef Q_MOC_RUN
#include <cstdint>
#endif

// The availability of a user, in views and in the database.
namespace Presence {
Q_NAMESPACE

enum class PresenceStatus : std::uint8_t {
    available,
    unavailable,
    beRightBack,
    chatWithMe,
    doNotDisturb,
    ignored,
    invisible,
    conference,
    aibot,
};
Q_ENUM_NS(PresenceStatus)

} // namespace Presence

using Presence::PresenceStatus;
