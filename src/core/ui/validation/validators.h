/*
 * Function objects that check one form value and return a ValidationResult, so that they can be
 * stored as a Validator and listed together for a field. The length limits are template arguments,
 * which makes a further length check a mere alias. Where a check needs a value from outside, such
 * as the expected password or today's date, that value is a public field of the validator.
 */
#pragma once

#include "core/ui/validation/validation_result.h"
#include "core/ui/validation/value_rules.h"

#include <QDate>

// Validators for form fields. Most text validators return the error `required` for a blank text.
// JobTitleValidator accepts a blank text, and PastDateValidator returns `invalidDate`.

ValidationResult checkLength(
    const QString& text, LengthRule length, FieldErrorKind ifTooShort, FieldErrorKind ifTooLong);

// The length includes spaces before and after the text.
template <int minimum, int maximum, FieldErrorKind ifTooShort, FieldErrorKind ifTooLong>
struct LengthValidator {
    ValidationResult operator()(const QString& text) const
    {
        // Both limits are inclusive: with 2 and 40, texts of 2 and of 40 characters pass.
        return checkLength(text, {minimum, maximum}, ifTooShort, ifTooLong);
    }
};

using AddressValidator
    = LengthValidator<1, 50, FieldErrorKind::addressTooShort, FieldErrorKind::addressTooLong>;
using CityValidator
    = LengthValidator<1, 40, FieldErrorKind::cityTooShort, FieldErrorKind::cityTooLong>;
using CountryValidator
    = LengthValidator<2, 40, FieldErrorKind::countryTooShort, FieldErrorKind::countryTooLong>;
using TaxNumberValidator
    = LengthValidator<1, 20, FieldErrorKind::taxNumberTooShort, FieldErrorKind::taxNumberTooLong>;
using ZipCodeValidator
    = LengthValidator<2, 15, FieldErrorKind::zipCodeTooShort, FieldErrorKind::zipCodeTooLong>;
using OrganizationNameValidator = LengthValidator<2, 60, FieldErrorKind::organizationNameTooShort,
    FieldErrorKind::organizationNameTooLong>;
using FirstNameValidator
    = LengthValidator<2, 30, FieldErrorKind::firstNameTooShort, FieldErrorKind::firstNameTooLong>;
using SurnameValidator
    = LengthValidator<2, 40, FieldErrorKind::surnameTooShort, FieldErrorKind::surnameTooLong>;
using LoginValidator
    = LengthValidator<1, 40, FieldErrorKind::loginTooShort, FieldErrorKind::loginTooLong>;
using GroupNameValidator
    = LengthValidator<2, 40, FieldErrorKind::groupNameTooShort, FieldErrorKind::groupNameTooLong>;

struct JobTitleValidator {
    ValidationResult operator()(const QString& text) const;
};

struct EmailAddressValidator {
    ValidationResult operator()(const QString& text) const;
};

// Wants 8 to 32 characters from at least two of three kinds: ASCII letters, ASCII digits and
// special characters.
struct PasswordValidator {
    ValidationResult operator()(const QString& text) const;
};

// For a repeated password.
struct MatchValueValidator {
    // A copy from the time of creation, so a change of the first password needs a new validator.
    QString expected;

    ValidationResult operator()(const QString& text) const;
};

// Wants 4 to 15 digits, without a plus sign or spaces.
struct PhoneDigitsValidator {
    ValidationResult operator()(const QString& text) const;
};

// Wants a plus sign and 1 to 3 digits, such as +49.
struct CallingCodeValidator {
    ValidationResult operator()(const QString& text) const;
};

// Wants a plus sign and at least 9 digits. Spaces and hyphens make it fail.
struct PhoneNumberValidator {
    ValidationResult operator()(const QString& text) const;
};

struct WebsiteValidator {
    ValidationResult operator()(const QString& text) const;
};

// A date of the form "dd/mm/yyyy" that is not after today.
struct PastDateValidator {
    // Read when the validator is created, not when it runs, so one that is kept past midnight goes
    // on using the old day.
    QDate today = QDate::currentDate();

    ValidationResult operator()(const QString& text) const;
};

struct ConsentValidator {
    ValidationResult operator()(bool given) const;
};

// Unlike RequiredTextValidator, accepts a text that consists only of spaces.
struct NonEmptyValidator {
    ValidationResult operator()(const QString& text) const;
};

// Accepts spaces around other characters, as the text is trimmed for the check alone.
struct RequiredTextValidator {
    ValidationResult operator()(const QString& text) const;
};

// Adapts a rule that returns bool. A failure is reported as notInList, whatever the rule checks.
template <class Rule>
struct RuleValidator {
    Rule rule;

    template <class T>
    ValidationResult operator()(const T& value) const
    {
        if (rule(value))
            return ValidationPassed();
        return ValidationErrors{FieldErrorKind::notInList};
    }
};
