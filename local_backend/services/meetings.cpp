#include "services.h"

#include <QUuid>

#include <map>

using namespace Qt::StringLiterals;

namespace {

struct Meeting {
    quint32 caller = 0;
    quint32 callee = 0; // 0 in a conference
    quint64 conference = 0;
    QDateTime startedAt;
};

// Starts and ends calls, and announces them to the clients.
class Meetings : public QObject {
public:
    explicit Meetings(Backend& backend);

private:
    QList<quint32> peopleOf(const Meeting& meeting) const;
    Reply start(const Request& request, const Account& caller, Meeting meeting);
    void announce(Session& session, const QString& id, const Meeting& meeting);
    Reply join(const Account& participant, const QString& id);
    Reply admit(const Account& participant, const QString& id) const;
    void end(const QString& id);
    QJsonObject signalFor(quint32 number, const QString& id, const Meeting& meeting) const;

    Backend& m_backend;
    std::map<QString, Meeting> m_running; // by id, which is also the name of the room
};

} // namespace

Meetings::Meetings(Backend& backend)
    : QObject(&backend.rest)
    , m_backend(backend)
{
    using Handler = std::function<Reply(const Request&, const Account&)>;
    const auto route = [&](const QString& path, const Handler& handler) {
        backend.rest.route("POST", u"/web/api/tarnhelm/v1/meeting/"_s + path,
            [=, &backend](const Request& request) {
                const auto* caller = backend.callerOf(request);
                return caller ? handler(request, *caller)
                              : errorReply(401, notAuthorized, u"Nobody is signed in"_s);
            });
    };
    route(u"start/personal/(\\d+)"_s, [this](const Request& request, const Account& caller) {
        const auto* callee = m_backend.company.find(request.parts[0].toUInt());
        return callee && callee != &caller
            ? start(request, caller, {.caller = caller.number, .callee = callee->number})
            : errorReply(404, invalidData, u"There is nobody to call"_s);
    });
    route(u"start/conference/([0-9a-fA-F]+)"_s, [this](const auto& request, const auto& caller) {
        const auto* conference
            = m_backend.company.findConference(request.parts[0].toULongLong(nullptr, 16));
        return conference && conference->members.contains(caller.number)
            ? start(request, caller, {.caller = caller.number, .conference = conference->id})
            : errorReply(404, invalidData, u"There is no such conference"_s);
    });
    route(u"([^/]+)/join"_s, [this](const auto& request, const auto& participant) {
        return join(participant, request.parts[0]);
    });

    backend.media.onEmptied = [this](const QString& id) { end(id); };
    backend.messaging.onSignedIn.emplace_back([this](Session& session) {
        for (const auto& [id, meeting] : m_running) {
            if (peopleOf(meeting).contains(session.account->number))
                announce(session, id, meeting);
        }
    });
}

QList<quint32> Meetings::peopleOf(const Meeting& meeting) const
{
    const auto* conference = m_backend.company.findConference(meeting.conference);
    return conference ? conference->members : QList{meeting.caller, meeting.callee};
}

// Returns a signal's data for the user `number`: it contains the other user's number or the
// conference.
QJsonObject Meetings::signalFor(quint32 number, const QString& id, const Meeting& meeting) const
{
    QJsonObject data{
        {u"meetingId"_s, id}, {u"startedAt"_s, meeting.startedAt.toString(Qt::ISODateWithMs)}};
    if (meeting.conference)
        data[u"conferenceId"_s] = QString::number(meeting.conference, 16);
    else
        data[u"qvNumber"_s] = qint64(number == meeting.caller ? meeting.callee : meeting.caller);
    return data;
}

// The caller's own devices also get "callAnswered", so that they don't ring.
void Meetings::announce(Session& session, const QString& id, const Meeting& meeting)
{
    const auto number = session.account->number;
    m_backend.messaging.send(session,
        frames::callSignal("startCall", signalFor(number, id, meeting), session.nextSeq++));
    if (number == meeting.caller)
        m_backend.messaging.send(
            session, frames::callSignal("callAnswered", {{u"meetingId"_s, id}}, session.nextSeq++));
}

// Announces the call to all devices except the one that starts it, which gets the reply.
Reply Meetings::start(const Request& request, const Account& caller, Meeting meeting)
{
    const auto id = QUuid::createUuid().toString(QUuid::WithoutBraces);
    meeting.startedAt = QDateTime::currentDateTimeUtc();
    m_running[id] = meeting;
    const auto people = peopleOf(meeting);
    for (const auto& session : m_backend.messaging.sessions()) {
        if (session->account && people.contains(session->account->number)
            && !request.headers.value("authorization").endsWith(session->token.toLatin1()))
            announce(*session, id, meeting);
    }
    return admit(caller, id);
}

Reply Meetings::join(const Account& participant, const QString& id)
{
    const auto meeting = m_running.find(id);
    if (meeting == m_running.end() || !peopleOf(meeting->second).contains(participant.number))
        return errorReply(404, invalidData, u"The meeting is over"_s);
    m_backend.messaging.sendEvent(participant.number, [&](quint32 seq) {
        return frames::callSignal("callAnswered", {{u"meetingId"_s, id}}, seq);
    });
    return admit(participant, id);
}

Reply Meetings::admit(const Account& participant, const QString& id) const
{
    const auto token
        = m_backend.media.tokenFor({id, QString::number(participant.number), participant.name, {}});
    return jsonReply({{u"status"_s, 0}, {u"token"_s, QString::fromLatin1(token)}});
}

void Meetings::end(const QString& id)
{
    const auto ended = m_running.extract(id);
    if (!ended)
        return;
    const auto& meeting = ended.mapped();
    m_backend.company.addMessage({.sender = meeting.caller,
        .receiver = meeting.callee,
        .conference = meeting.conference,
        .isCall = true});
    for (const auto number : peopleOf(meeting)) {
        m_backend.messaging.sendEvent(number, [&](quint32 seq) {
            return frames::callSignal("endCall", signalFor(number, id, meeting), seq);
        });
    }
}

void addMeetings(Backend& backend)
{
    new Meetings(backend);
}
