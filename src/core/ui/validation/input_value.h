#pragma once

#include "core/ui/validation/validation_result.h"

#include <QString>

// A form field's value with the result of its last validation.
template <class T>
class InputValue {
public:
    static InputValue required(T value = {}) { return InputValue(std::move(value), true); }
    static InputValue optional(T value = {}) { return InputValue(std::move(value), false); }

    // A new value from the user, which isn't validated yet.
    InputValue edited(T newValue) const { return InputValue(std::move(newValue), m_isRequired); }

    InputValue validated(ValidationResult result) const
    {
        InputValue copy = *this;
        copy.validationResult = std::move(result);
        return copy;
    }

    bool isRequired() const { return m_isRequired; }

    bool operator==(const InputValue&) const = default;

    T value;
    ValidationResult validationResult;

private:
    InputValue(T initial, bool isRequired)
        : value(std::move(initial))
        , m_isRequired(isRequired)
    {
    }

    bool m_isRequired;
};

// The errors of the last validation. Empty if the value was edited since.
template <class T>
QList<FieldError> inputErrors(const InputValue<T>& input)
{
    const auto* errors = std::get_if<ValidationErrors>(&input.validationResult);
    return errors ? errors->list() : QList<FieldError>();
}

template <class T>
bool hasInputErrors(const InputValue<T>& input)
{
    return std::holds_alternative<ValidationErrors>(input.validationResult);
}

// The text of a form field, for QML. The form's state contains one for each text field.
struct TextInput : InputValue<QString> {
    Q_GADGET
    QML_VALUE_TYPE(textInput)
    // Not DESIGNABLE, so that QML never prints it: it may be a password.
    Q_PROPERTY(QString value MEMBER value DESIGNABLE false)
    Q_PROPERTY(QList<FieldError> errors READ errors)

public:
    TextInput(InputValue<QString> input = required())
        : InputValue(std::move(input))
    {
    }

    QList<FieldError> errors() const { return inputErrors(*this); }
};

// The value of a checkbox, for QML, for example of a consent.
struct BoolInput : InputValue<bool> {
    Q_GADGET
    QML_VALUE_TYPE(boolInput)
    Q_PROPERTY(bool value MEMBER value)
    Q_PROPERTY(QList<FieldError> errors READ errors)

public:
    BoolInput(InputValue<bool> input = required())
        : InputValue(std::move(input))
    {
    }

    QList<FieldError> errors() const { return inputErrors(*this); }
};
