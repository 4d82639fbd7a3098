#include "app/router/route_inputs.h"

#include "core/domain/interlocutor.h"

#include <QUrl>

using namespace Qt::StringLiterals;

static std::optional<QVariantMap> interlocutorOf(const RouteState& state, InterlocutorType type)
{
    const QString id = state.parameters.value(u"id"_s);
    return QVariantMap{{u"interlocutor"_s, QVariant::fromValue(Interlocutor{id, type})}};
}

std::optional<QVariantMap> conversationListInput(const RouteState& /*state*/)
{
    return QVariantMap{{u"callBar"_s, QUrl(u"qrc:/qt/qml/Orvo/Calls/BackToCallBar.qml"_s)}};
}

std::optional<QVariantMap> interlocutorInput(const RouteState& state)
{
    const auto type = interlocutorTypeFromWire(state.parameters.value(u"type"_s).toInt());
    return type ? interlocutorOf(state, *type) : std::nullopt;
}

std::optional<QVariantMap> chatInput(const RouteState& state)
{
    auto inputs = interlocutorInput(state);
    if (inputs) {
        inputs->insert(u"header"_s, QUrl(u"qrc:/qt/qml/Orvo/Contacts/ChatHeader.qml"_s));
        inputs->insert(
            u"attachments"_s, QUrl(u"qrc:/qt/qml/Orvo/Attachments/MessageAttachments.qml"_s));
        inputs->insert(u"callBanner"_s, QUrl(u"qrc:/qt/qml/Orvo/Calls/CallInProgressBanner.qml"_s));
        inputs->insert(u"callButton"_s, QUrl(u"qrc:/qt/qml/Orvo/Calls/StartCallAction.qml"_s));
    }
    const bool hasMessage
        = state.query.contains(u"messageId"_s) && state.query.contains(u"conversationId"_s);
    if (inputs && hasMessage) {
        inputs->insert(u"messageId"_s, state.query[u"messageId"_s]);
        inputs->insert(u"conversationId"_s, state.query[u"conversationId"_s]);
    }
    return inputs;
}

std::optional<QVariantMap> userInput(const RouteState& state)
{
    return interlocutorOf(state, InterlocutorType::user);
}

std::optional<QVariantMap> leaveCallInput(const RouteState& state)
{
    bool isNumber = false;
    const int count = state.query.value(u"participantsCount"_s).toInt(&isNumber);
    return QVariantMap{{u"contactName"_s, state.query.value(u"contactName"_s)},
        {u"participantsCount"_s, isNumber ? count : 1},
        {u"dialogDescription"_s, state.query.value(u"dialogDescription"_s)}};
}

std::optional<QVariantMap> renameConferenceInput(const RouteState& state)
{
    auto inputs = attachedInput(u"interlocutor"_s, "Interlocutor")(state);
    if (!inputs || !state.query.contains(u"currentName"_s))
        return std::nullopt;
    inputs->insert(u"currentName"_s, state.query[u"currentName"_s]);
    return inputs;
}

std::optional<QVariantMap> removeContactInput(const RouteState& state)
{
    if (!state.query.contains(u"name"_s))
        return std::nullopt;
    return QVariantMap{
        {u"contactId"_s, state.parameters.value(u"id"_s)}, {u"name"_s, state.query[u"name"_s]}};
}

RouteInputs attachedInput(const QString& property, const QByteArray& type)
{
    return [=](const RouteState& state) -> std::optional<QVariantMap> {
        if (state.attached.typeName() != type)
            return std::nullopt;
        return QVariantMap{{property, state.attached}};
    };
}

std::optional<QVariantMap> nothingAttached(const RouteState& state)
{
    return state.attached.isValid() ? std::nullopt : std::optional(QVariantMap());
}

RouteInputs recordInput(const std::vector<RecordField>& fields)
{
    return [=](const RouteState& state) -> std::optional<QVariantMap> {
        const QVariantList record = state.attached.toList();
        if (record.size() != qsizetype(fields.size()))
            return std::nullopt;
        QVariantMap inputs;
        for (size_t i = 0; i < fields.size(); ++i) {
            if (record[qsizetype(i)].typeName() != fields[i].type)
                return std::nullopt;
            if (!fields[i].property.isEmpty())
                inputs.insert(fields[i].property, record[qsizetype(i)]);
        }
        return inputs;
    };
}

RouteInputs anyOf(const RouteInputs& first, const RouteInputs& second)
{
    return [=](const RouteState& state) {
        auto inputs = first(state);
        return inputs ? inputs : second(state);
    };
}
