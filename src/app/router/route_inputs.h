#pragma once

#include "app/router/route.h"

// What views get by their location or from other features. Whoever opens a view names its other
// properties.

// Where its views of other features are.
std::optional<QVariantMap> conversationListInput(const RouteState& state);

// Where its views of the company's package are.
std::optional<QVariantMap> schemeEditorInput(const RouteState& state);

// `interlocutor`, from the path's "id" and "type".
std::optional<QVariantMap> interlocutorInput(const RouteState& state);

// `interlocutor`, and the message to go to when both its ids are known.
std::optional<QVariantMap> chatInput(const RouteState& state);

// `interlocutor`: a profile is always that of a user, whatever the type in its path.
std::optional<QVariantMap> userInput(const RouteState& state);

// `contactId`, from the path's "id".
std::optional<QVariantMap> contactInput(const RouteState& state);
