#pragma once

#include "core/messaging/protocol/protocol_user_id.h"

#include <QList>

#include <variant>

// The packets that the client sends. `kind` is the type code of a packet.

struct PingPacket {
    static constexpr auto kind = QVClientMessageType::messageTypePing;

    bool operator==(const PingPacket&) const = default;
};

struct CliTextGenericPacket {
    static constexpr auto kind = QVClientMessageType::messageTypeCliTextGeneric;
    ProtocolUserId receiver;
    quint32 seqNumber = 0;
    QList<QVTextMessageClass> classes;
    QString text;

    bool operator==(const CliTextGenericPacket&) const = default;
};

struct CliConferenceTextGenericPacket {
    static constexpr auto kind = QVClientMessageType::messageTypeCliConferenceTextGeneric;
    quint32 seqNumber = 0;
    QList<QVTextMessageClass> classes;
    quint64 conferenceId = 0;
    QString text;

    bool operator==(const CliConferenceTextGenericPacket&) const = default;
};

struct CliMessageReadPacket {
    static constexpr auto kind = QVClientMessageType::messageTypeCliMessageRead;
    QVAcknowledgeType ackType = QVAcknowledgeType::ackTypeTextMessage;
    QString messageId; // hexadecimal
    InterlocutorAddress interlocutor;

    bool operator==(const CliMessageReadPacket&) const = default;
};

// The encoder adds the client's capabilities and asks the server to restore the user's last status.
struct LoginRequest {
    static constexpr auto kind = QVClientMessageType::messageTypeCliLoginGenericNew;
    ProtocolUserId userId;
    QString password;
    QString userAgent;
    QString installationId;
    QString uid;
    std::optional<quint64> lastMessageId;

    bool operator==(const LoginRequest&) const = default;
};

struct CliAckGenericPacket {
    static constexpr auto kind = QVClientMessageType::messageTypeCliAckGeneric;
    QVAcknowledgeType ackType = QVAcknowledgeType::ackTypeTextMessage;
    quint32 seqNumber = 0;

    bool operator==(const CliAckGenericPacket&) const = default;
};

struct StatusChangePacket {
    static constexpr auto kind = QVClientMessageType::messageTypeCliStatusChangeGeneric;
    QVUserStatus status = QVUserStatus::statusAvail;
    std::optional<StatusDescriptionFlag> descriptionFlag;
    std::optional<QString> description;

    bool operator==(const StatusChangePacket&) const = default;
};

// Asks for the presence of a user who isn't a contact.
struct CliAddNotifyAalnumPacket {
    static constexpr auto kind = QVClientMessageType::messageTypeCliAddNotifyAalnum;
    ContactUserType userType = ContactUserType::userBuddyTemporary;
    ProtocolUserId userId;

    bool operator==(const CliAddNotifyAalnumPacket&) const = default;
};

struct PublicDirectoryRequestPacket {
    static constexpr auto kind = QVClientMessageType::messageTypeCliPubdir;
    PublicDirectoryRequestType requestType = PublicDirectoryRequestType::pubdirRead;
    quint32 time = 0; // seconds since 1970, UTC

    bool operator==(const PublicDirectoryRequestPacket&) const = default;
};

struct ConferenceFullStateRequestPacket {
    static constexpr auto kind = QVClientMessageType::messageTypeCliConferenceFullStateRequest;
    quint64 conferenceId = 0;
    quint32 seqNumber = 0;

    bool operator==(const ConferenceFullStateRequestPacket&) const = default;
};

struct LeaveConferencePacket {
    static constexpr auto kind = QVClientMessageType::messageTypeCliLeaveConference;
    quint64 conferenceId = 0;
    quint32 seqNumber = 0;

    bool operator==(const LeaveConferencePacket&) const = default;
};

struct KickFromConferencePacket {
    static constexpr auto kind = QVClientMessageType::messageTypeCliKickFromConference;
    quint64 conferenceId = 0;
    quint32 seqNumber = 0;
    quint32 memberNumber = 0;
    QString text;

    bool operator==(const KickFromConferencePacket&) const = default;
};

struct CloseConferencePacket {
    static constexpr auto kind = QVClientMessageType::messageTypeCliConferenceClose;
    quint64 conferenceId = 0;
    quint32 seqNumber = 0;

    bool operator==(const CloseConferencePacket&) const = default;
};

struct NewConferenceMember {
    QList<ConferencePrivilege> privileges;
    quint32 qvNumber = 0;

    bool operator==(const NewConferenceMember&) const = default;
};

struct CreateConferencePacket {
    static constexpr auto kind = QVClientMessageType::messageTypeCliConferenceCreateInviteGeneric;
    quint32 seqNumber = 0;
    QList<NewConferenceMember> members;

    bool operator==(const CreateConferencePacket&) const = default;
};

using ClientPacket = std::variant<PingPacket, CliTextGenericPacket, CliConferenceTextGenericPacket,
    CliMessageReadPacket, LoginRequest, CliAckGenericPacket, StatusChangePacket,
    CliAddNotifyAalnumPacket, PublicDirectoryRequestPacket, ConferenceFullStateRequestPacket,
    LeaveConferencePacket, KickFromConferencePacket, CloseConferencePacket, CreateConferencePacket>;

inline QVClientMessageType kindOf(const ClientPacket& packet)
{
    return std::visit([](const auto& typed) { return typed.kind; }, packet);
}
