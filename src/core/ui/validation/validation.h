#pragma once

#include "core/ui/validation/input_value.h"

#ifndef Q_MOC_RUN
#include <functional>
#include <vector>
#endif

// Checks a value and returns ValidationPassed or ValidationErrors.
template <class T>
using Validator = std::function<ValidationResult(const T&)>;

template <class T>
using Validators = std::vector<Validator<T>>;

// Returns the errors of all validators, not only of the first that fails.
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

// For text fields. An empty text isn't passed to the validators. It is an error if the field is
// required.
InputValue<QString> validateInputWith(
    const InputValue<QString>& input, const Validators<QString>& validators = {});
InputValue<QString> validateInput(
    const InputValue<QString>& input, const Validator<QString>& validator);

// Adds the error `required` if nothing is selected.
template <class T>
InputValue<std::optional<T>> requireInputValue(const InputValue<std::optional<T>>& input)
{
    return input.value ? input : input.validated(ValidationErrors{FieldErrorKind::required});
}

// For selection fields. The validators only get a selected value.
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

// For checkboxes, which always have a value.
InputValue<bool> validateBoolInput(
    const InputValue<bool>& input, const Validators<bool>& validators = {});
InputValue<bool> validateConsentInput(const InputValue<bool>& input);
