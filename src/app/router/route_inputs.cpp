/*
 * Turns the values of a location into view properties and adds the URLs of QML files that belong
 * to other features. The functions that set `interlocutor` all go through interlocutorOf(), which
 * checks the id against the type. A null result means that the location is invalid, and
 * chatInput() passes it on unchanged.
 */
#include "app/router/route_inputs.h"

#include "core/domain/interlocutor.h"
#include "core/messaging/protocol/hex_id.h"
#include "core/platform/mobile_platform.h"

#include <QUrl>

using namespace Qt::StringLiterals;

// Links may contain any id. Messages to an invalid one could never be sent.
static bool isValidId(const QString& id, InterlocutorType type)
{
    if (type == InterlocutorType::conference)
        return parseHexId(id).has_value();
    // toUInt() returns 0 for text that isn't a number, for negative numbers and on overflow, so
    // "abc", "-1" and "0" are all rejected, while "15" and any id with "@" are accepted.
    return id.contains(u'@') || id.toUInt() > 0;
}

static std::optional<QVariantMap> interlocutorOf(const RouteState& state, InterlocutorType type)
{
    const QString id = state.parameters.value(u"id"_s);
    if (!isValidId(id, type))
        return std::nullopt;
    return QVariantMap{{u"interlocutor"_s, QVariant::fromValue(Interlocutor{id, type})}};
}

std::optional<QVariantMap> conversationListInput(const RouteState& /*state*/)
{
    return QVariantMap{{u"callBar"_s, QUrl(u"qrc:/qt/qml/Orvo/Calls/BackToCallBar.qml"_s)}};
}

std::optional<QVariantMap> interlocutorInput(const RouteState& state)
{
    // A missing or non-numeric type becomes 0 here, so interlocutorTypeFromWire() decides about it
    // as about any other number.
    const auto type = interlocutorTypeFromWire(state.parameters.value(u"type"_s).toInt());
    return type ? interlocutorOf(state, *type) : std::nullopt;
}

std::optional<QVariantMap> chatInput(const RouteState& state)
{
    auto inputs = interlocutorInput(state);
    // `inputs` is null for an invalid interlocutor and must not be dereferenced then, so each
    // later step checks it again.
    if (inputs) {
        inputs->insert(u"header"_s,
            QUrl(isMobilePlatform() ? u"qrc:/qt/qml/Orvo/Contacts/PhoneChatHeader.qml"_s
                                    : u"qrc:/qt/qml/Orvo/Contacts/ChatHeader.qml"_s));
        inputs->insert(
            u"attachments"_s, QUrl(u"qrc:/qt/qml/Orvo/Attachments/MessageAttachments.qml"_s));
        inputs->insert(u"callBanner"_s, QUrl(u"qrc:/qt/qml/Orvo/Calls/CallInProgressBanner.qml"_s));
        inputs->insert(u"callButton"_s, QUrl(u"qrc:/qt/qml/Orvo/Calls/StartCallAction.qml"_s));
    }
    // Elsewhere these keys are absent, not empty, so the view must work without them.
    if (inputs && isMobilePlatform()) {
        inputs->insert(u"composer"_s, QUrl(u"qrc:/qt/qml/Orvo/Chat/MobileChatComposer.qml"_s));
        inputs->insert(u"attachButton"_s, QUrl(u"qrc:/qt/qml/Orvo/Attachments/AttachButton.qml"_s));
        inputs->insert(u"bubbleWidth"_s, 0.92);
    }
    // A message is only passed on together with its conversation: with "messageId" alone, the chat
    // opens as if the query were empty.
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

std::optional<QVariantMap> contactInput(const RouteState& state)
{
    return QVariantMap{{u"contactId"_s, state.parameters.value(u"id"_s)}};
}

// Uses nothing from the location, so the result is never null.
std::optional<QVariantMap> schemeEditorInput(const RouteState& /*state*/)
{
    return QVariantMap{
        {u"overdueNotice"_s, QUrl(u"qrc:/qt/qml/Orvo/Packages/InvoiceOverdueNotice.qml"_s)},
        {u"personGate"_s, QUrl(u"qrc:/qt/qml/Orvo/Packages/AddPersonGate.qml"_s)}};
}
