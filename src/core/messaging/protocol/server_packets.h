#pragma once

#include "core/messaging/protocol/flag_set.h"
#include "core/messaging/protocol/protocol_user_id.h"

#include <QByteArray>
#include <QDateTime>
#include <QList>

#include <variant>

// The packets that the server sends. `kind` is the type code of a packet.

// The max. size of a text in bytes of UTF-8. Of a longer text, the receiver keeps the beginning.
inline constexpr qsizetype maxTextSize = 1'048'576;

struct Attachment {
    quint64 id = 0;
    QString content;

    bool operator==(const Attachment&) const = default;
};

struct QVUnknownMessage {
    static constexpr auto kind = QVServerMessageType::unknown;
    quint32 rawTypeCode = 0;
    QByteArray data;

    bool operator==(const QVUnknownMessage&) const = default;
};

struct QVServerWelcomeMessage {
    static constexpr auto kind = QVServerMessageType::messageTypeSrvWelcome;

    bool operator==(const QVServerWelcomeMessage&) const = default;
};

// One user's presence.
struct StatusRecord {
    quint32 qvNumber = 0;
    QVUserStatus status = QVUserStatus::statusNotAvail;
    QString description;
    FlagSet<QVVersion> version;
    quint32 remoteIp = 0;
    quint16 remotePort = 0;
    quint8 imageSize = 0;
    quint8 messageLimit = 0;
    FlagSet<QVCapability> capabilities;

    bool operator==(const StatusRecord&) const = default;
};

struct QVServerContactStatusChangeMessage : StatusRecord {
    static constexpr auto kind = QVServerMessageType::messageTypeSrvContactStatusChangeMultizone;

    bool operator==(const QVServerContactStatusChangeMessage&) const = default;
};

struct QVServerNotifyMessage : StatusRecord {
    static constexpr auto kind = QVServerMessageType::messageTypeSrvNotifyMultizone;

    bool operator==(const QVServerNotifyMessage&) const = default;
};

struct QVLoginFailureMessage {
    static constexpr auto kind = QVServerMessageType::messageTypeSrvLoginFailedDetail;
    QVLoginFailureReason reason = QVLoginFailureReason::loginFailedUnknown;

    bool operator==(const QVLoginFailureMessage&) const = default;
};

struct QVServerContactListChangedMessage {
    static constexpr auto kind = QVServerMessageType::messageTypeSrvContactListChanged;
    quint32 number = 0;

    bool operator==(const QVServerContactListChangedMessage&) const = default;
};

struct QVServerTextMessage {
    static constexpr auto kind = QVServerMessageType::messageTypeSrvTextGeneric;
    ProtocolUserId sender;
    QList<QVTextMessageClass> classFlags;
    quint32 seqNumber = 0;
    QDateTime timestamp;
    QString text;
    QString html;
    quint64 sessionId = 0;
    quint64 messageId = 0;
    quint64 conversationId = 0;
    QList<Attachment> attachments;
    quint32 category = 0;

    bool operator==(const QVServerTextMessage&) const = default;
};

// A text that the user sent from another device.
struct QVServerForwardedTextMessage {
    static constexpr auto kind = QVServerMessageType::messageTypeSrvForwardedTextGeneric;
    ProtocolUserId receiver;
    quint32 seqNumber = 0;
    QDateTime timestamp;
    QString text;
    quint64 messageId = 0;
    quint64 conversationId = 0;
    QList<Attachment> attachments;

    bool operator==(const QVServerForwardedTextMessage&) const = default;
};

struct QVServerAcknowledgeMessage {
    static constexpr auto kind = QVServerMessageType::messageTypeSrvAckGeneric;
    QVAcknowledgeType ackType = QVAcknowledgeType::ackTypeTextMessage;
    quint32 seqNumber = 0;
    QDateTime timestamp;
    quint64 messageId = 0;
    quint64 conversationId = 0;
    QList<Attachment> attachments;
    QList<QVTextMessageClass> classFlags;

    bool operator==(const QVServerAcknowledgeMessage&) const = default;
};

struct QVServerConferenceTextMessage {
    static constexpr auto kind = QVServerMessageType::messageTypeSrvConferenceTextGeneric;
    ProtocolUserId sender;
    QList<QVTextMessageClass> classFlags;
    quint32 seqNumber = 0;
    QDateTime timestamp;
    quint64 conferenceId = 0;
    QString text;
    QString html;
    quint64 messageId = 0;
    quint64 conversationId = 0;
    QList<Attachment> attachments;

    bool operator==(const QVServerConferenceTextMessage&) const = default;
};

struct QVServerKickedFromConferenceMessage {
    static constexpr auto kind = QVServerMessageType::messageTypeSrvKickedFromConference;
    quint64 conferenceId = 0;

    bool operator==(const QVServerKickedFromConferenceMessage&) const = default;
};

struct QVServerConferenceLeftMessage {
    static constexpr auto kind = QVServerMessageType::messageTypeSrvConferenceForwardedLeft;

    bool operator==(const QVServerConferenceLeftMessage&) const = default;
};

struct QVAccessTokenMessage {
    static constexpr auto kind = QVServerMessageType::messageTypeSrvAccessToken;
    QString accessToken;

    bool operator==(const QVAccessTokenMessage&) const = default;
};

// A text that the user sent to a group conversation from another device.
struct QVServerConferenceForwardedTextMessage {
    static constexpr auto kind = QVServerMessageType::messageTypeSrvConferenceForwardedTextGeneric;
    quint64 conferenceId = 0;
    quint32 seqNumber = 0;
    QDateTime timestamp;
    QString text;
    quint64 messageId = 0;
    quint64 conversationId = 0;
    QList<Attachment> attachments;

    bool operator==(const QVServerConferenceForwardedTextMessage&) const = default;
};

struct KeyValuePrivilegeEntry {
    QString key;
    QString value;
    QList<ConferencePrivilege> privileges;

    bool operator==(const KeyValuePrivilegeEntry&) const = default;
};

struct UserAndPrivilegesEntry {
    quint32 userId = 0;
    QList<ConferencePrivilege> privileges;

    bool operator==(const UserAndPrivilegesEntry&) const = default;
};

struct QVServerConferenceInfoMessage {
    static constexpr auto kind = QVServerMessageType::messageTypeSrvConferenceFullInfo;
    quint64 conferenceId = 0;
    quint32 seqNumber = 0;
    quint32 infoVersion = 0;
    QList<KeyValuePrivilegeEntry> privileges;
    QList<UserAndPrivilegesEntry> users;

    bool operator==(const QVServerConferenceInfoMessage&) const = default;
};

struct QVServerForwardedMessageReadMessage {
    static constexpr auto kind = QVServerMessageType::messageTypeSrvForwardedMessageRead;
    QString messageId; // hexadecimal
    InterlocutorAddress interlocutor;

    bool operator==(const QVServerForwardedMessageReadMessage&) const = default;
};

struct QVLoginOkMessage {
    static constexpr auto kind = QVServerMessageType::messageTypeSrvLoginOkGeneric;
    quint32 qvNumber = 0;
    std::optional<QDateTime> time = {}; // by the server's clock

    bool operator==(const QVLoginOkMessage&) const = default;
};

struct QVArchiveEntryMessage {
    static constexpr auto kind = QVServerMessageType::messageTypeCliArchiveEntry;
    quint32 messageType = 0;
    quint32 seqNumber = 0;

    bool operator==(const QVArchiveEntryMessage&) const = default;
};

struct QVPongMessage {
    static constexpr auto kind = QVServerMessageType::messageTypePongGeneric;

    bool operator==(const QVPongMessage&) const = default;
};

struct QVServerMessageReadMessage {
    static constexpr auto kind = QVServerMessageType::messageTypeSrvMessageRead;
    quint64 messageId = 0;
    ProtocolUserId reader;
    InterlocutorAddress interlocutor;
    quint64 readTimestamp = 0; // seconds since 1970

    bool operator==(const QVServerMessageReadMessage&) const = default;
};

struct AccountSettingEntry {
    QString key;
    QString value;
    bool modified = false;

    bool operator==(const AccountSettingEntry&) const = default;
};

struct QVServerAccountSettingsMessage {
    static constexpr auto kind = QVServerMessageType::messageTypeSrvAccountSetting;
    QList<AccountSettingEntry> settings;

    bool operator==(const QVServerAccountSettingsMessage&) const = default;
};

struct QVPublicDirectoryReplyMessage {
    static constexpr auto kind = QVServerMessageType::messageTypeSrvPubDir;
    QString firstName;
    QString lastName;
    QString nickname;
    std::optional<int> birthYear;
    std::optional<int> gender;
    QString city;

    bool operator==(const QVPublicDirectoryReplyMessage&) const = default;
};

struct ExtendedStatusEntry {
    QString key;
    quint32 flags = 0;
    QString value;

    bool operator==(const ExtendedStatusEntry&) const = default;
};

struct ExtendedStatusRecord {
    quint32 qvNumber = 0;
    QList<ExtendedStatusEntry> entries;

    bool operator==(const ExtendedStatusRecord&) const = default;
};

struct QVServerExtendedStatusMessage {
    static constexpr auto kind = QVServerMessageType::messageTypeSrvExtendedStatus;
    QList<ExtendedStatusRecord> records;

    bool operator==(const QVServerExtendedStatusMessage&) const = default;
};

struct QVServerEventGenericMessage {
    static constexpr auto kind = QVServerMessageType::messageTypeSrvEventGeneric;
    ServerEventType eventType = ServerEventType::eventTypeOld;
    quint32 seq = 0;
    QString data; // one character per byte
    QString genericType;
    quint64 eventId = 0;

    bool operator==(const QVServerEventGenericMessage&) const = default;
};

struct QVLoginFailedGenericMessage {
    static constexpr auto kind = QVServerMessageType::messageTypeSrvLoginFailedGeneric;
    QVLoginFailureReason reason = QVLoginFailureReason::loginFailedUnknown;
    quint32 qvNumber = 0;
    QString additionalData;

    bool operator==(const QVLoginFailedGenericMessage&) const = default;
};

struct QVServerConferenceInviteMessage {
    static constexpr auto kind = QVServerMessageType::messageTypeSrvConferenceForwardedInvite;

    bool operator==(const QVServerConferenceInviteMessage&) const = default;
};

struct QVServerConferenceMembershipMessage {
    static constexpr auto kind = QVServerMessageType::messageTypeSrvConferenceMembership;
    ProtocolUserId userId;
    ProtocolUserId initiatorId;
    quint32 changeType = 0;
    QDateTime timestamp;
    quint32 privilege = 0;
    quint32 version = 0;
    quint32 seqNumber = 0;
    quint64 messageId = 0;
    quint64 conferenceId = 0;

    bool operator==(const QVServerConferenceMembershipMessage&) const = default;
};

struct QVServerConferenceCreatedMessage {
    static constexpr auto kind = QVServerMessageType::messageTypeSrvConferenceCreated;
    quint32 seqNumber = 0;
    QString conferenceId; // hexadecimal

    bool operator==(const QVServerConferenceCreatedMessage&) const = default;
};

struct QVServerConferenceCreationFailedMessage {
    static constexpr auto kind = QVServerMessageType::messageTypeSrvConferenceCreationFailed;
    quint32 seqNumber = 0;

    bool operator==(const QVServerConferenceCreationFailedMessage&) const = default;
};

struct QVServerConferenceErrorMessage {
    static constexpr auto kind = QVServerMessageType::messageTypeSrvConferenceErrorMessage;
    quint64 conferenceId = 0;
    quint32 errorMessageSequence = 0;
    quint32 userId = 0;
    ConferenceFailureReason failureReason = ConferenceFailureReason::failReasonServerError;

    bool operator==(const QVServerConferenceErrorMessage&) const = default;
};

// `seq` is the sequence number of this packet, `messageSeq` that of the refused message.
struct QVServerErrorMessage {
    static constexpr auto kind = QVServerMessageType::messageTypeSrvError;
    quint32 seq = 0;
    quint32 messageSeq = 0;
    ServerErrorType errorType = ServerErrorType::unknown;
    QList<QString> users; // one character per byte
    QString data; // one character per byte

    bool operator==(const QVServerErrorMessage&) const = default;
};

struct QVServerDisconnectMessage {
    static constexpr auto kind = QVServerMessageType::messageTypeDisconnect;

    bool operator==(const QVServerDisconnectMessage&) const = default;
};

struct QVServerConferenceClosedMessage {
    static constexpr auto kind = QVServerMessageType::messageTypeSrvConferenceClosed;
    quint64 conferenceId = 0;

    bool operator==(const QVServerConferenceClosedMessage&) const = default;
};

using ServerPacket = std::variant<QVUnknownMessage, QVServerWelcomeMessage,
    QVServerContactStatusChangeMessage, QVServerNotifyMessage, QVLoginFailureMessage,
    QVServerContactListChangedMessage, QVServerTextMessage, QVServerForwardedTextMessage,
    QVServerAcknowledgeMessage, QVServerConferenceTextMessage, QVServerKickedFromConferenceMessage,
    QVServerConferenceLeftMessage, QVAccessTokenMessage, QVServerConferenceForwardedTextMessage,
    QVServerConferenceInfoMessage, QVServerForwardedMessageReadMessage, QVLoginOkMessage,
    QVArchiveEntryMessage, QVPongMessage, QVServerMessageReadMessage,
    QVServerAccountSettingsMessage, QVPublicDirectoryReplyMessage, QVServerExtendedStatusMessage,
    QVServerEventGenericMessage, QVLoginFailedGenericMessage, QVServerConferenceInviteMessage,
    QVServerConferenceMembershipMessage, QVServerConferenceCreatedMessage,
    QVServerConferenceCreationFailedMessage, QVServerConferenceErrorMessage, QVServerErrorMessage,
    QVServerDisconnectMessage, QVServerConferenceClosedMessage>;

inline QVServerMessageType kindOf(const ServerPacket& packet)
{
    return std::visit([](const auto& typed) { return typed.kind; }, packet);
}
