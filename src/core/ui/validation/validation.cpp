/*
 * Decides whether a field's value reaches its validators, and returns a copy of the input with the
 * result.
 */
#include "core/ui/validation/validation.h"

#include "core/ui/validation/validators.h"

InputValue<QString> validateInputWith(
    const InputValue<QString>& input, const Validators<QString>& validators)
{
    if (!input.value.isEmpty())
        return collectValidationErrors(input, validators);
    // Reached for a text of length 0. A single space is not empty and has gone to the validators.
    if (input.isRequired())
        return input.validated(ValidationErrors{FieldErrorKind::required});
    return input.validated(ValidationPassed());
}

InputValue<QString> validateInput(
    const InputValue<QString>& input, const Validator<QString>& validator)
{
    return validateInputWith(input, {validator});
}

InputValue<bool> validateBoolInput(
    const InputValue<bool>& input, const Validators<bool>& validators)
{
    // Unlike an empty text, false goes to the validators too. With no validators the result is
    // ValidationPassed.
    return collectValidationErrors(input, validators);
}

InputValue<bool> validateConsentInput(const InputValue<bool>& input)
{
    return validateBoolInput(input, {ConsentValidator()});
}
