#pragma once

#include "core/messaging/protocol/enumerations.h"

#include <QString>

#include <optional>

// Who a packet speaks of: a QV number's digits or an e-mail address.
struct ProtocolUserId {
    SignInIdentityType type = SignInIdentityType::numerical;
    QString id;

    bool operator==(const ProtocolUserId&) const = default;
};

// The other side of a conversation.
struct InterlocutorAddress {
    InterlocutorAddressKind kind = InterlocutorAddressKind::unifiedId;
    std::optional<ProtocolUserId> userId;
    std::optional<QString> conferenceId; // hexadecimal
    std::optional<QString> phoneNumber;

    bool operator==(const InterlocutorAddress&) const = default;
};

// The form that user ids have inside packets. Both throw ProtocolError.
ProtocolUserId readProtocolUserId(QByteArrayView bytes);
QByteArray protocolUserIdBytes(const ProtocolUserId& userId);
