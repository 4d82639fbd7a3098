#include "feature/calls/domain/call_signal.h"

#include "core/messaging/protocol/hex_id.h"

#include <QJsonDocument>
#include <QJsonObject>

using namespace Qt::StringLiterals;

static std::optional<Interlocutor> readInterlocutor(const QJsonObject& signal)
{
    const QJsonValue number = signal[u"qvNumber"];
    if (number.isDouble() && number.toInteger() > 0)
        return Interlocutor{QString::number(number.toInteger()), InterlocutorType::user};
    const QString conference = signal[u"conferenceId"].toString();
    if (!conference.isEmpty())
        return Interlocutor{hexIdAsInPackets(conference), InterlocutorType::conference};
    return std::nullopt;
}

std::optional<CallSignal> callSignalFromEvent(const QVServerEventGenericMessage& event)
{
    if (event.genericType != u"startCall" && event.genericType != u"endCall"
        && event.genericType != u"callAnswered")
        return std::nullopt;
    const QJsonObject signal = QJsonDocument::fromJson(event.data.toLatin1()).object();
    const QString meetingId = signal[u"meetingId"].toString();
    if (meetingId.isEmpty())
        return std::nullopt;
    if (event.genericType == u"callAnswered")
        return CallAnsweredSignal{meetingId};

    const auto interlocutor = readInterlocutor(signal);
    if (!interlocutor)
        return std::nullopt;
    if (event.genericType == u"endCall")
        return CallEndedSignal{meetingId};
    const auto startedAt
        = QDateTime::fromString(signal[u"startedAt"].toString(), Qt::ISODateWithMs);
    if (!startedAt.isValid())
        return std::nullopt;
    return CallStartedSignal{{meetingId, *interlocutor, startedAt}};
}
