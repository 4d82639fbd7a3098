#pragma once

#include "core/messaging/protocol/enumerations.h"

#include <QString>

#include <optional>

// A user in a packet. `id` contains the digits of a QV number, or an e-mail address.
struct ProtocolUserId {
    SignInIdentityType type = SignInIdentityType::numerical;
    QString id;

    bool operator==(const ProtocolUserId&) const = default;
};

// The user or group conversation that a packet refers to.
struct InterlocutorAddress {
    InterlocutorAddressKind kind = InterlocutorAddressKind::unifiedId;
    std::optional<ProtocolUserId> userId;
    std::optional<QString> conferenceId; // hexadecimal
    std::optional<QString> phoneNumber;

    bool operator==(const InterlocutorAddress&) const = default;
};

// Convert between user ids and their encoded form in packets. Both throw a ProtocolError.
ProtocolUserId readProtocolUserId(QByteArrayView bytes);
QByteArray protocolUserIdBytes(const ProtocolUserId& userId);
