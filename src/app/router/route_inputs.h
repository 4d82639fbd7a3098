#pragma once

#include "app/router/route.h"

// Properties that views get from their location or from other features. Other properties are passed
// when a view is opened.

// Sets `callBar`, a view of the calls feature.
std::optional<QVariantMap> conversationListInput(const RouteState& state);

// Sets `overdueNotice` and `personGate`, views of the packages feature.
std::optional<QVariantMap> schemeEditorInput(const RouteState& state);

// Sets `interlocutor` from the path's "id" and "type".
std::optional<QVariantMap> interlocutorInput(const RouteState& state);

// Sets `interlocutor` and the views of other features. If the query contains "messageId" and
// "conversationId", sets these, too, so that the chat shows the message.
std::optional<QVariantMap> chatInput(const RouteState& state);

// Sets `interlocutor` to a user, because only users have profiles. Ignores the type in the path.
std::optional<QVariantMap> userInput(const RouteState& state);

// Sets `contactId` from the path's "id".
std::optional<QVariantMap> contactInput(const RouteState& state);
