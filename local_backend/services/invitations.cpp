#include "services.h"

#include <QUuid>

#include <algorithm>

using namespace Qt::StringLiterals;

// Returns a field of a multipart form.
static QString partNamed(const QByteArray& body, const QByteArray& name)
{
    const auto header = body.indexOf("name=\"" + name + '"');
    const auto begin = body.indexOf("\r\n\r\n", header) + 4;
    return header < 0 ? QString()
                      : QString::fromUtf8(body.mid(begin, body.indexOf("\r\n", begin) - begin));
}

void addInvitations(Backend& backend)
{
    backend.rest.route("POST", u"/invitations/invitations"_s, [&](const Request& request) {
        const auto* sender = backend.callerOf(request);
        const auto* receiver
            = backend.company.find(partNamed(request.body, "recipient").section(u',', 1));
        if (!sender || !receiver)
            return errorReply(404, notAuthorized, u"There is nobody to invite"_s);
        const Invitation invitation{.id = QUuid::createUuid().toString(QUuid::Id128),
            .sender = sender->number,
            .receiver = receiver->number};
        backend.company.invitations.append(invitation);
        backend.company.changed();
        backend.messaging.sendEvent(receiver->number,
            [&](quint32 seq) { return frames::invitation(invitation, seq, true); });
        return jsonReply({});
    });

    backend.rest.route("POST", u"/notifications/state/uin,(\\d+)"_s, [&](const Request& request) {
        const auto* account = backend.callerOf(request);
        if (!account || QString::number(account->number) != request.parts[0])
            return errorReply(401, notAuthorized, u"Not the caller's notifications"_s);
        const auto id = request.form.queryItemValue(u"id"_s, QUrl::FullyDecoded);
        const auto state = request.form.queryItemValue(u"state"_s, QUrl::FullyDecoded);
        backend.company.invitations.removeIf([&](const Invitation& invitation) {
            return invitation.id == id && invitation.receiver == account->number;
        });
        backend.company.changed();
        backend.messaging.sendEvent(account->number,
            [&](quint32 seq) { return frames::invitationAnswered(id, state, seq); });
        return jsonReply({});
    });
}
