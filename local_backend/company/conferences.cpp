/*
 * Answers the conference packets of clients. handle() decodes a packet, checks the sender's
 * rights, and either sends the answer or an error itself or passes the conference on to the
 * function for that change. Creating, leaving and removing all end in changeMembers(), which swaps
 * the member list, raises the conference's version and sends an event for each person who joined
 * or left. The conferences themselves belong to m_company, so changes are reported with
 * m_company.changed().
 */
#include "company/conferences.h"

#include "messaging_server.h"

#include <algorithm>

using namespace Qt::StringLiterals;

// The packet types that clients send.
enum ConferencePacket : quint32 {
    infoRequest = 72,
    leaving = 82,
    removal = 83,
    closing = 88,
    creation = 176,
};

bool Conferences::handle(Session& session, const Frame& frame)
{
    if (frame.type == creation) {
        create(session, FieldReader(frame.payload));
        return true;
    }
    if (!QList<quint32>{infoRequest, leaving, removal, closing}.contains(frame.type))
        return false;

    // These four packets share a fixed layout: the id in bytes 0 to 7, seq in bytes 8 to 11 and,
    // for a removal only, the member in bytes 12 to 15. For the other types an error carries 0 as
    // the member.
    const auto id = readU64(frame.payload, 0);
    const auto seq = readU32(frame.payload, 8);
    const auto member = frame.type == removal ? readU32(frame.payload, 12) : 0;
    const auto self = session.account->number;
    auto* conference = m_company.findConference(id);
    const auto refuse = [&](frames::ConferenceErrorReason reason) {
        m_server.send(session, frames::conferenceError(id, seq, reason, member));
        return true;
    };

    // Being in the member list is enough here, without isActiveMember(). A request that fails this
    // test has to be refused below, because the last else would treat it as closing.
    if (frame.type == infoRequest && conference && conference->members.contains(self)) {
        m_server.send(session, frames::conferenceInfo(*conference, seq));
        return true;
    }
    const bool needsAdmin = frame.type == removal || frame.type == closing;
    // The null check comes first because the rest dereferences the conference. An unknown id and a
    // missing right get the same answer.
    if (!conference || !conference->isActiveMember(self)
        || (needsAdmin && !conference->admins.contains(self)))
        return refuse(frames::noRight);
    // Admins can't remove themselves this way; they have to send the packet for leaving.
    if (frame.type == removal && (member == self || !conference->members.contains(member)))
        return refuse(frames::wrongRequest);

    if (frame.type == leaving)
        leave(*conference, self);
    else if (frame.type == removal)
        remove(*conference, member, self);
    else
        close(*conference);
    return true;
}

void Conferences::changeMembers(Conference& conference, const QList<quint32>& members)
{
    // The parameter is the complete new list, not a difference. It must not refer to
    // conference.members itself, which the exchange empties before it assigns the new value.
    const auto before = std::exchange(conference.members, members);
    ++conference.version;
    m_company.changed();
    // Events go to the new members only. A change from {1, 2, 3} to {1, 2, 4} tells 1, 2 and 4
    // that 4 joined and then that 3 left, while 3 hears nothing from here.
    const auto announce = [&](quint32 changed, frames::MembershipChange change) {
        for (const auto member : members) {
            m_server.sendEvent(member,
                [&](quint32 seq) { return frames::membership(conference, changed, change, seq); });
        }
    };
    for (const auto member : members) {
        if (!before.contains(member))
            announce(member, frames::joined);
    }
    for (const auto member : before) {
        if (!members.contains(member))
            announce(member, frames::left);
    }
}

void Conferences::changeAdmins(Conference& conference, const QList<quint32>& admins)
{
    conference.admins = admins;
    ++conference.version;
    m_company.changed();
    // The sequence number is 0 because this answers no request, unlike the information sent by
    // handle().
    for (const auto member : conference.members)
        m_server.sendTo(member, frames::conferenceInfo(conference, 0));
}

void Conferences::create(Session& session, const FieldReader& request)
{
    // The new id is one above the highest, and 0x1001 at the lowest. close() only marks a
    // conference, so its id still counts here.
    quint64 newest = 0x1000;
    for (const auto& conference : m_company.conferences)
        newest = qMax(newest, conference.id);
    const auto creator = session.account->number;
    QList<quint32> members{creator};
    // Unknown numbers, repeated ones and the creator's own are skipped without an error.
    for (const auto& member : request.texts(3)) {
        const auto number = quint32(FieldReader(member).number(1));
        if (m_company.find(number) && !members.contains(number))
            members.append(number);
    }
    // The conference starts without members, so that changeMembers() finds an empty old list and
    // announces everyone, the creator included, as joined. The creator gets the new id before
    // those events.
    m_company.conferences.append({.id = newest + 1, .admins = {creator}});
    m_server.send(session, frames::conferenceCreated(newest + 1, quint32(request.number(1))));
    changeMembers(m_company.conferences.last(), members);
}

static QList<quint32> without(QList<quint32> members, quint32 one)
{
    members.removeOne(one);
    return members;
}

void Conferences::leave(Conference& conference, quint32 member)
{
    // Admin rights go first, so that the events are built from the final state and one new version
    // covers both changes.
    conference.admins.removeOne(member);
    changeMembers(conference, without(conference.members, member));
    forgetContact(member, conference.id);
}

void Conferences::remove(Conference& conference, quint32 member, quint32 admin)
{
    conference.admins.removeOne(member);
    // The removed member needs a message of its own, because changeMembers() writes only to those
    // who stay.
    for (const auto receiver : {member, admin})
        m_server.sendTo(receiver, frames::removedFromConference(conference.id, member, admin));
    changeMembers(conference, without(conference.members, member));
}

void Conferences::close(Conference& conference)
{
    conference.isClosed = true;
    m_company.changed();
    for (const auto member : conference.members)
        m_server.sendTo(member, frames::conferenceClosed(conference.id));
}

void Conferences::forgetContact(quint32 owner, quint64 conference)
{
    auto& list = m_contacts.of(owner);
    const auto isConference = [&](const ListedContact& contact) {
        // The attribute holds the id as hexadecimal text: "1a2b" matches 0x1a2b.
        return contact.isConference
            && contact.valueOf(u"ConferenceID"_s).toULongLong(nullptr, 16) == conference;
    };
    // Without a matching contact the list keeps its version, and the owner's devices get no
    // message.
    if (std::ranges::none_of(list.contacts, isConference))
        return;
    const auto version = m_contacts.beginChange(list);
    list.contacts.removeIf(isConference);
    m_server.sendTo(owner, frames::contactListChanged(quint32(version)));
}
