/*
 * Holds the state of a password field for QML. Views read it from `state`, learn of changes from
 * stateChanged, and send the typed text to setPassword() and the user's confirmation to submit().
 */
#pragma once

#include "core/state/state_holder.h"
#include "core/ui/validation/input_value.h"

struct FormsCatalogueState {
    Q_GADGET
    QML_VALUE_TYPE(formsCatalogueState)
    Q_PROPERTY(TextInput password MEMBER password)

public:
    TextInput password;

    // Compares every member, so a field added later is included without a change here.
    bool operator==(const FormsCatalogueState&) const = default;
};

// Validates the catalogue's password field like a real form does.
class FormsCatalogueCubit : public StateHolder<FormsCatalogueState> {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(FormsCatalogueState state READ state NOTIFY stateChanged)

public:
    explicit FormsCatalogueCubit(QObject* parent = nullptr);

    Q_INVOKABLE void setPassword(const QString& text);
    Q_INVOKABLE void submit();
};
