/*
 * Answers the group packets of clients and tells the members about changes. handle() reads the
 * packet, checks the sender's rights and calls one method per action. Changes of members go
 * through changeMembers(), which compares the old and new lists, raises the group's version and
 * sends the events. leave() and remove() edit the admins before that call, so that one new version
 * covers both changes.
 */
#include "company/group_conversations.h"

#include "messaging_server.h"

#include <algorithm>

using namespace Qt::StringLiterals;

// The packet types that clients send.
enum GroupPacket : quint32 {
    infoRequest = 72,
    leaving = 82,
    removal = 83,
    closing = 88,
    creation = 176,
};

bool GroupConversations::handle(Session& session, const Frame& frame)
{
    if (frame.type == creation) {
        create(session, FieldReader(frame.payload));
        return true;
    }
    if (!QList<quint32>{infoRequest, leaving, removal, closing}.contains(frame.type))
        return false;

    // These packets start with the group's id (8 bytes) and the request's number (4 bytes). A
    // removal adds the member; otherwise `member` is 0, also in the error reply.
    const auto id = readU64(frame.payload, 0);
    const auto seq = readU32(frame.payload, 8);
    const auto member = frame.type == removal ? readU32(frame.payload, 12) : 0;
    const auto self = session.account->number;
    auto* group = m_company.findGroup(id);
    const auto refuse = [&](frames::GroupErrorReason reason) {
        m_server.send(session, frames::groupError(id, seq, reason, member));
        return true;
    };

    // Being in the member list is enough for an info request. The other requests need an active
    // member.
    if (frame.type == infoRequest && group && group->members.contains(self)) {
        m_server.send(session, frames::groupInfo(*group, seq));
        return true;
    }
    const bool needsAdmin = frame.type == removal || frame.type == closing;
    if (!group || !group->isActiveMember(self) || (needsAdmin && !group->admins.contains(self)))
        return refuse(frames::noRight);
    if (frame.type == removal && (member == self || !group->members.contains(member)))
        return refuse(frames::wrongRequest);

    if (frame.type == leaving)
        leave(*group, self);
    else if (frame.type == removal)
        remove(*group, member, self);
    else
        close(*group);
    return true;
}

// `members` must not refer to `group.members` itself, because the exchange empties that list
// before it assigns the new one. With {1, 2} before and {2, 3} after, 2 and 3 hear that 3 joined
// and 1 left, while 1 hears nothing here.
void GroupConversations::changeMembers(Group& group, const QList<quint32>& members)
{
    const auto before = std::exchange(group.members, members);
    ++group.version;
    m_company.changed();
    const auto announce = [&](quint32 changed, frames::MembershipChange change) {
        for (const auto member : members) {
            m_server.sendEvent(member,
                [&](quint32 seq) { return frames::membership(group, changed, change, seq); });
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

void GroupConversations::changeAdmins(Group& group, const QList<quint32>& admins)
{
    group.admins = admins;
    ++group.version;
    m_company.changed();
    // These packets answer no request, so they carry 0 as the request's number.
    for (const auto member : group.members)
        m_server.sendTo(member, frames::groupInfo(group, 0));
}

void GroupConversations::create(Session& session, const FieldReader& request)
{
    // Ids continue from the highest one in the list, so the first group gets 0x1001.
    quint64 newest = 0x1000;
    for (const auto& group : m_company.groups)
        newest = qMax(newest, group.id);
    const auto creator = session.account->number;
    QList<quint32> members{creator};
    for (const auto& member : request.texts(3)) {
        const auto number = quint32(FieldReader(member).number(1));
        if (m_company.find(number) && !members.contains(number))
            members.append(number);
    }
    // The group starts without members, so that changeMembers() reports everyone in it, the
    // creator included, as joined. The reply with the new id is sent before those events.
    m_company.groups.append({.id = newest + 1, .admins = {creator}});
    m_server.send(session, frames::groupCreated(newest + 1, quint32(request.number(1))));
    changeMembers(m_company.groups.last(), members);
}

static QList<quint32> without(QList<quint32> members, quint32 one)
{
    members.removeOne(one);
    return members;
}

void GroupConversations::leave(Group& group, quint32 member)
{
    group.admins.removeOne(member);
    changeMembers(group, without(group.members, member));
    forgetContact(member, group.id);
}

void GroupConversations::remove(Group& group, quint32 member, quint32 admin)
{
    group.admins.removeOne(member);
    // changeMembers() tells the removed member nothing, so the notice is sent here. handle()
    // refuses to remove the sender, so the two receivers differ.
    for (const auto receiver : {member, admin})
        m_server.sendTo(receiver, frames::removedFromGroup(group.id, member, admin));
    changeMembers(group, without(group.members, member));
}

void GroupConversations::close(Group& group)
{
    group.isClosed = true;
    m_company.changed();
    // The members stay in the list, so info requests about a closed group are still answered.
    for (const auto member : group.members)
        m_server.sendTo(member, frames::groupClosed(group.id));
}

void GroupConversations::forgetContact(quint32 owner, quint64 group)
{
    auto& list = m_contacts.of(owner);
    const auto isGroup = [&](const ListedContact& contact) {
        return contact.isConference
            && contact.valueOf(u"ConferenceID"_s).toULongLong(nullptr, 16) == group;
    };
    // Without a matching entry, the list keeps its version and the client isn't notified.
    if (std::ranges::none_of(list.contacts, isGroup))
        return;
    const auto version = m_contacts.beginChange(list);
    list.contacts.removeIf(isGroup);
    m_server.sendTo(owner, frames::contactListChanged(quint32(version)));
}
