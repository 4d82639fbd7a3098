#pragma once

#include <QObject>

// The codes of the messaging protocol. Q_ENUM_NS needs a namespace. With `using namespace` below,
// other files needn't name it.
namespace protocol {
Q_NAMESPACE

// Packets from the server. Client packets use the same codes with other meanings.
enum class QVServerMessageType : quint32 {
    unknown = 0,
    messageTypeSrvWelcome = 1,
    messageTypeSrvContactStatusChangeMultizone = 54,
    messageTypeSrvNotifyMultizone = 55,
    messageTypeSrvLoginFailedDetail = 67,
    messageTypeSrvContactListChanged = 92,
    messageTypeSrvTextGeneric = 126,
    messageTypeSrvForwardedTextGeneric = 130,
    messageTypeSrvAckGeneric = 135,
    messageTypeSrvConferenceTextGeneric = 136,
    messageTypeSrvKickedFromConference = 82,
    messageTypeSrvConferenceForwardedLeft = 102,
    messageTypeSrvAccessToken = 140,
    messageTypeSrvConferenceForwardedTextGeneric = 142,
    messageTypeSrvConferenceFullInfo = 147,
    messageTypeSrvForwardedMessageRead = 154,
    messageTypeSrvLoginOkGeneric = 157,
    messageTypeCliArchiveEntry = 160,
    messageTypePongGeneric = 161,
    messageTypeSrvMessageRead = 177,
    messageTypeSrvAccountSetting = 155,
    messageTypeSrvPubDir = 14,
    messageTypeSrvExtendedStatus = 68,
    messageTypeSrvEventGeneric = 132,
    messageTypeSrvLoginFailedGeneric = 178,
    messageTypeSrvConferenceForwardedInvite = 149,
    messageTypeSrvConferenceMembership = 158,
    messageTypeSrvConferenceCreated = 69,
    messageTypeSrvConferenceCreationFailed = 70,
    messageTypeSrvConferenceErrorMessage = 71,
    messageTypeSrvError = 159,
    messageTypeDisconnect = 11,
    messageTypeSrvConferenceClosed = 83,
};
Q_ENUM_NS(QVServerMessageType)

// Packets from the client.
enum class QVClientMessageType : quint32 {
    messageTypePing = 8,
    messageTypeCliTextGeneric = 125,
    messageTypeCliMessageRead = 153,
    messageTypeCliLoginGenericNew = 131,
    messageTypeCliAckGeneric = 134,
    messageTypeCliConferenceTextGeneric = 141,
    messageTypeCliLeaveConference = 82,
    messageTypeCliKickFromConference = 83,
    messageTypeCliStatusChangeGeneric = 167,
    messageTypeCliPubdir = 20,
    messageTypeCliAddNotifyAalnum = 13,
    messageTypeCliConferenceFullStateRequest = 72,
    messageTypeCliConferenceCreateInviteGeneric = 176,
    messageTypeCliConferenceClose = 88,
};
Q_ENUM_NS(QVClientMessageType)

enum class QVAcknowledgeType : quint32 {
    ackTypeTextMessage = 1,
    ackTypeConferenceMessage = 2,
    ackTypeConferenceMembership = 3,
    ackTypeUserAppMessage = 4,
    ackTypeErrorMessage = 5,
    ackTypeSrvEventMessage = 6,
    ackTypeArchiveEntryMessage = 7,
    ackTypeSmsMessage = 8,
    ackTypeMediaMessage = 9,
};
Q_ENUM_NS(QVAcknowledgeType)

enum class QVLoginFailureReason : quint32 {
    loginFailedUnknown,
    loginFailedReasonPassword,
    loginFailedReasonToken,
    loginFailedReasonBanned,
    loginFailedReasonBlocked,
    loginFailedReasonDeleted,
    loginFailedReasonTemporaryPassword,
    loginFailedReasonNeedTermsAcceptation,
    loginFailedReasonPasswordExpired,
    loginFailedReasonNeedVerification,
    loginFailedReasonVerifyLimitReached,
    loginFailedReasonInvalidAccountType,
    loginFailedReasonMigrationRequired,
    loginFailedReasonVirdanAccountBlocked,
};
Q_ENUM_NS(QVLoginFailureReason)

enum class ConferenceFailureReason : quint32 {
    failReasonPrivilegesError = 1,
    failReasonClientError = 2,
    failReasonServerError = 3,
    unknown = 0xFFFFFFFF, // stands for unknown codes, never sent
};
Q_ENUM_NS(ConferenceFailureReason)

enum class InterlocutorAddressKind : quint32 { unifiedId = 1, conferenceId = 2, phoneNumber = 3 };
Q_ENUM_NS(InterlocutorAddressKind)

// A QV number or an e-mail address.
enum class SignInIdentityType : quint32 { numerical, alphanumerical };
Q_ENUM_NS(SignInIdentityType)

enum class ServerEventType : quint32 { eventTypeOld, eventTypeSms, eventTypeNotification };
Q_ENUM_NS(ServerEventType)

enum class ServerErrorType : quint32 {
    sendingRestricted = 1,
    violatedBilateralAcquaintance = 2,
    violatedOtherReason = 3,
    nonPremiumWarning = 15,
    unknown = 0xFFFFFFFF, // stands for unknown codes, never sent
};
Q_ENUM_NS(ServerErrorType)

enum class ContactUserType : quint32 { userNormal = 3, userBuddyTemporary = 8 };
Q_ENUM_NS(ContactUserType)

enum class PublicDirectoryRequestType : quint32 { pubdirRead = 2 };
Q_ENUM_NS(PublicDirectoryRequestType)

enum class QVTextMessageClass : quint32 {
    messageClassQueued = 0x1,
    messageClassMsg = 0x4,
    messageClassChat = 0x8,
    messageClassCtcp = 0x10,
    messageClassAck = 0x20,
    messageClassNotStore = 0x40,
};
Q_ENUM_NS(QVTextMessageClass)

enum class ConferencePrivilege : quint32 {
    notAccepted = 0x1,
    admin = 0x2,
    moderator = 0x4,
    poster = 0x8,
    listener = 0x10,
    rejected = 0x20,
    queuedMsgsToGet = 0x40,
};
Q_ENUM_NS(ConferencePrivilege)

// A code that contains all bits of another code must be declared after it: see statusOfWord().
enum class QVUserStatus : quint32 {
    statusNotAvail = 1,
    statusAvail = 2,
    statusBusy = 3,
    statusAvailDescr = 4,
    statusBusyDescr = 5,
    statusBlocked = 6,
    statusInvisible = 20,
    statusNotAvailDescr = 21,
    statusInvisibleDescr = 22,
    statusTalkToMe = 23,
    statusTalkToMeDescr = 24,
    statusAdvert = 25,
    statusAdvertDescr = 32,
    statusDnd = 33,
    statusDndDescr = 34,
    statusUseLastStatus = 35,
    statusMuted = 36,
    statusHidden = 37,
    statusUseLastStatusDescr = 38,
    statusZimbrelOnline = 39,
    statusAiBot = 40,
};
Q_ENUM_NS(QVUserStatus)

// Added to the code of a status.
enum class StatusDescriptionFlag : quint32 { useLastDescription = 0x2000, descr = 0x4000 };
Q_ENUM_NS(StatusDescriptionFlag)

// The following two enumerations have no Q_ENUM_NS, because Qt 6.4 truncates the values to 32 bits.

enum class QVCapability : quint64 {
    capsSipAudio = 0x1,
    capsSipVideo = 0x2,
    capsSsl = 0x4,
    capsBilateralAcquaintance = 0x8,
    capsPingPong = 0x10,
    capsExpectNoMessage = 0x20,
    capsKeepStatus = 0x40,
    capsPhantomUser = 0x80,
    capsMuted = 0x100,
    capsFlashMediaAudio = 0x200,
    capsFlashMediaVideo = 0x400,
    capsNotAcceptingInvitations = 0x800,
    capsExpectNoStatuses = 0x1000,
    capsQvmediaVideo = 0x10000,
    capsQvmediaAudio = 0x20000,
    capsMobileApp = 0x40000,
    capsWebApp = 0x80000,
    capsMvnoUser = 0x100000,
    capsLcUser = 0x200000,
    capsAnonymousUser = 0x400000,
    capsAllowLinksFromUnknown = 0x800000,
    capsCompanyProfile = 0x1000000,
    capsSameCompany = 0x2000000,
};

enum class QVVersion : quint64 {
    versionFlagUtf = 0x1,
    versionFlagMultizoneEnhanced = 0x4,
    versionFlagExtraStatuses = 0x10,
    versionFlagLoginFailedDetails = 0x40,
    versionFlagExtendedStatus = 0x200,
    versionFlagClientAcksTxtmsg = 0x400,
    versionFlagConferences = 0x800,
    versionFlagMultilogin = 0x4000,
    versionFlagTextGeneric = 0x40000,
    versionFlagAccessToken = 0x200000,
    versionFlagVintrelBasic = 0x800000,
    versionFlagVintrelAdvanced = 0x1000000,
    versionFlagConversationContinuity = 0x40000000,
    versionFlagSenderMsgRead = 0x100000000,
    versionFlagVirdan = 0x1000000000,
    versionFlagAiStatus = 0x2000000000,
};

} // namespace protocol

using namespace protocol;
