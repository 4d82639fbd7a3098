/*
 * Turns yes-or-no rules about values into validation results that name the error. Many of the text
 * validators go through required(), which reports a blank text before it considers the outcome of
 * the rule. The e-mail and password validators can report several errors at once, in the order of
 * their checks.
 */
#include "core/ui/validation/validators.h"

#include "core/ui/validation/email_syntax.h"

#include <QRegularExpression>
#include <QUrl>

using namespace Qt::StringLiterals;

static ValidationResult failedIf(bool wrong, FieldErrorKind error)
{
    if (wrong)
        return ValidationErrors{error};
    return ValidationPassed();
}

static bool isBlank(const QString& text)
{
    return text.trimmed().isEmpty();
}

// Returns the error `required` for a blank text, and `error` for an invalid one.
static ValidationResult required(const QString& text, bool isValid, FieldErrorKind error)
{
    if (isBlank(text))
        return ValidationErrors{FieldErrorKind::required};
    return failedIf(!isValid, error);
}

ValidationResult checkLength(
    const QString& text, LengthRule length, FieldErrorKind ifTooShort, FieldErrorKind ifTooLong)
{
    // Three spaces satisfy a minimum of 2, yet required() reports them as blank. For a good
    // length, ifTooLong is passed on but not used.
    const LengthCheck check = length.classify(text);
    return required(
        text, check == LengthCheck::ok, check == LengthCheck::tooShort ? ifTooShort : ifTooLong);
}

ValidationResult JobTitleValidator::operator()(const QString& text) const
{
    // The minimum of 0 rules out a text that is too short, so a failure means more than 100
    // characters.
    return failedIf(!LengthRule{0, 100}(text), FieldErrorKind::jobTitleTooLong);
}

ValidationResult EmailAddressValidator::operator()(const QString& text) const
{
    if (isBlank(text))
        return ValidationErrors{FieldErrorKind::required};
    ValidationErrors errors;
    // Stricter than isEmailAddress, which allows 254 characters. Seventy letters without an @ get
    // both errors.
    if (text.size() > 64)
        errors.add(FieldErrorKind::emailTooLong);
    if (!isEmailAddress(text))
        errors.add(FieldErrorKind::invalidEmail);
    return resultOf(errors);
}

ValidationResult PasswordValidator::operator()(const QString& text) const
{
    if (isBlank(text))
        return ValidationErrors{FieldErrorKind::required};
    ValidationErrors errors;
    if (text.size() < 8)
        errors.add(FieldErrorKind::passwordTooShort);
    if (text.size() > 32)
        errors.add(FieldErrorKind::passwordTooLong);
    // The three bools add up to the number of kinds: abcdefg1 has 2 and passes, abcdefgh has 1 and
    // fails. Spaces and non-ASCII letters count for no kind.
    if (LetterRule()(text) + DigitRule()(text) + SpecialCharacterRule()(text) < 2)
        errors.add(FieldErrorKind::passwordTooFewKinds);
    return resultOf(errors);
}

ValidationResult MatchValueValidator::operator()(const QString& text) const
{
    // Compares exactly, so a difference in case or a space at the end is an error.
    return required(text, text == expected, FieldErrorKind::passwordsDiffer);
}

ValidationResult PhoneDigitsValidator::operator()(const QString& text) const
{
    return required(text, PhoneDigitsRule()(text), FieldErrorKind::invalidPhone);
}

ValidationResult CallingCodeValidator::operator()(const QString& text) const
{
    return required(text, CallingCodeRule()(text), FieldErrorKind::invalidPhone);
}

ValidationResult PhoneNumberValidator::operator()(const QString& text) const
{
    return required(text, isPhoneNumber(text), FieldErrorKind::invalidPhone);
}

// QUrl repairs a "%" that doesn't begin an escape sequence. Here it makes the address invalid.
static bool hasBrokenEscape(const QString& text)
{
    // Finds a % without two hex digits after it: 100% and %zz match, %20 doesn't.
    static const QRegularExpression brokenEscape(u"%(?![0-9A-Fa-f]{2})"_s);
    return text.contains(brokenEscape);
}

ValidationResult WebsiteValidator::operator()(const QString& text) const
{
    // A scheme isn't required, since QUrl takes example.org as a valid relative address.
    return required(
        text, QUrl(text).isValid() && !hasBrokenEscape(text), FieldErrorKind::invalidWebsite);
}

ValidationResult PastDateValidator::operator()(const QString& text) const
{
    const QDate date = QDate::fromString(text, u"dd/MM/yyyy"_s);
    // Also catches dates that don't exist, such as 31/02/2024.
    if (!date.isValid())
        return ValidationErrors{FieldErrorKind::invalidDate};
    // Today itself still passes.
    return failedIf(date > today, FieldErrorKind::futureDate);
}

ValidationResult ConsentValidator::operator()(bool given) const
{
    return failedIf(!given, FieldErrorKind::consentRequired);
}

ValidationResult NonEmptyValidator::operator()(const QString& text) const
{
    return failedIf(text.isEmpty(), FieldErrorKind::required);
}

ValidationResult RequiredTextValidator::operator()(const QString& text) const
{
    return failedIf(isBlank(text), FieldErrorKind::required);
}
