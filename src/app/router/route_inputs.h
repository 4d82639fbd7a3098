#pragma once

#include "app/router/route.h"

// What the views of the route table are given, by the names of their properties.

// Where its views of other features are.
std::optional<QVariantMap> conversationListInput(const RouteState& state);

// `interlocutor`, from the path's "id" and "type".
std::optional<QVariantMap> interlocutorInput(const RouteState& state);

// `interlocutor`, and the message to go to when both its ids are known.
std::optional<QVariantMap> chatInput(const RouteState& state);

// `interlocutor`: a profile is always that of a user, whatever the type in its path.
std::optional<QVariantMap> userInput(const RouteState& state);

std::optional<QVariantMap> leaveCallInput(const RouteState& state);
std::optional<QVariantMap> renameConferenceInput(const RouteState& state);
std::optional<QVariantMap> removeContactInput(const RouteState& state);

// The attached object, when its class has this name.
RouteInputs attachedInput(const QString& property, const QByteArray& type);

// No property, when nothing is attached.
std::optional<QVariantMap> nothingAttached(const RouteState& state);

// The attached list, when its elements are of these classes. Unnamed ones are only checked.
struct RecordField {
    QString property;
    QByteArray type = "QString";
};
RouteInputs recordInput(const std::vector<RecordField>& fields);

// The first of several kinds of inputs that fits.
RouteInputs anyOf(const RouteInputs& first, const RouteInputs& second);
