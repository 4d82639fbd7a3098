#pragma once

#include "core/ui/validation/input_value.h"

#ifndef Q_MOC_RUN
#include <functional>
#include <vector>
#endif

// Judges one value: ValidationPassed or ValidationErrors.
template <class T>
using Validator = std::function<ValidationResult(const T&)>;

template <class T>
using Validators = std::vector<Validator<T>>;

// What all the validators say of a value; one that fails doesn't stop the others.
template <class T>
ValidationResult collectErrors(const T& value, const Validators<T>& validators)
{
    ValidationErrors found;
    for (const Validator<T>& validate : validators) {
        const ValidationResult result = validate(value);
        if (const auto* errors = std::get_if<ValidationErrors>(&result))
            found.add(*errors);
    }
    return resultOf(found);
}

template <class T>
InputValue<T> collectValidationErrors(
    const InputValue<T>& input, const std::type_identity_t<Validators<T>>& validators)
{
    return input.validated(collectErrors(input.value, validators));
}

// Text fields. The validators never see an empty text: it fails or passes by what the field is.
InputValue<QString> validateInputWith(
    const InputValue<QString>& input, const Validators<QString>& validators = {});
InputValue<QString> validateInput(
    const InputValue<QString>& input, const Validator<QString>& validator);

// Marks a missing choice as required.
template <class T>
InputValue<std::optional<T>> requireInputValue(const InputValue<std::optional<T>>& input)
{
    return input.value ? input : input.validated(ValidationErrors{FieldErrorKind::required});
}

// Selection fields. The validators never see a missing choice.
template <class T>
InputValue<std::optional<T>> validateRequiredInput(const InputValue<std::optional<T>>& input,
    const std::type_identity_t<Validators<T>>& validators)
{
    if (input.value)
        return input.validated(collectErrors(*input.value, validators));
    return input.isRequired() ? requireInputValue(input) : input.validated(ValidationPassed());
}

template <class T>
InputValue<std::optional<T>> validateRequiredInputWith(
    const InputValue<std::optional<T>>& input, const std::type_identity_t<Validator<T>>& validator)
{
    return validateRequiredInput(input, {validator});
}

// Yes or no: never empty.
InputValue<bool> validateBoolInput(
    const InputValue<bool>& input, const Validators<bool>& validators = {});
InputValue<bool> validateConsentInput(const InputValue<bool>& input);
