#pragma once

#include "company/company.h"
#include "wire.h"

// The packets that the messaging server sends. Times are in seconds since 1970.
namespace frames {

quint32 now();

Frame welcome();
Frame loginOk(quint32 number, quint32 time = now());
Frame loginFailed(int reason, quint32 number, const QString& channel);
Frame loginFailedReasonOnly(int reason);
Frame accessToken(const QString& token);
Frame pong(quint32 time = now());

enum AckType { textAck = 1, conferenceTextAck = 2, eventAck = 6 };
Frame ack(AckType type, quint32 seq, const Message& message);

enum TextFlag { queued = 0x1, text = 0x4 };
Frame received(const Message& message, quint32 seq, quint32 flags);
Frame sentElsewhere(const Message& message, quint32 seq);

enum ErrorType { contactsOnly = 2, otherReason = 3 };
Frame error(ErrorType type, quint32 seq, quint32 refusedType, quint32 refusedSeq);

// The address of a conversation: the other user's number or the conference's id. The unused field
// is 0.
struct Address {
    quint32 user = 0;
    quint64 conference = 0;
};

Frame read(quint64 message, const Address& conversation, quint32 reader, quint32 time = now());
Frame readElsewhere(quint32 ackType, quint64 message, const Address& conversation);

struct Presence {
    quint32 number = 0;
    quint32 status = 1;
    QString description;
    quint32 capabilities = 0x10; // answers pings
};
Frame presences(const QList<Presence>& presences);
Frame profileVersions(const QList<const Account*>& people);

Frame accountAttributes(const Account& account);

Frame contactListChanged(quint32 version);
Frame invitation(const Invitation& invitation, quint32 seq, bool isNew);
Frame invitationAnswered(const QString& id, const QString& state, quint32 seq);

// `name` is "startCall", "endCall" or "callAnswered".
Frame callSignal(const QByteArray& name, const QJsonObject& data, quint32 seq);

Frame subscriptionPurchase(bool isPaid, quint32 seq);

Frame conferenceCreated(quint64 conference, quint32 seq);
Frame conferenceInfo(const Conference& conference, quint32 seq);

// Sent to the removed member and to the administrator.
Frame removedFromConference(quint64 conference, quint32 member, quint32 admin);
Frame conferenceClosed(quint64 conference);
enum ConferenceErrorReason { noRight = 1, wrongRequest = 2 };
Frame conferenceError(
    quint64 conference, quint32 refusedSeq, ConferenceErrorReason reason, quint32 member = 0);

enum MembershipChange { left = 0, joined = 1 };
Frame membership(
    const Conference& conference, quint32 member, MembershipChange change, quint32 seq);
Frame publicDirectoryEntry(const Account& account);

} // namespace frames

// The encoding of user ids in packets.
QByteArray userId(quint32 number);
QString textOfUserId(const QByteArray& bytes);
