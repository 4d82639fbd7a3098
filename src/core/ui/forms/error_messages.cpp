/*
 * Turns a failure into a text that a view can show. QML enters through
 * FailureWording::messageFor(), which looks at the type inside the QVariant and passes a
 * FieldError or a ShownFailure to the matching errorMessageFor(). For a FieldError the text is
 * chosen here by its kind. A ShownFailure brings its own message, and only the fallback comes from
 * here. No text is kept, so each one is in the language that is installed at the time of the call.
 */
#include "core/ui/forms/error_messages.h"

#include <QCoreApplication>

using namespace Qt::StringLiterals;

namespace {
// Gives tr() the context "ErrorMessages". Translations are looked up by this context together with
// the source text, so a new name here needs the same change in the translation files.
struct ErrorMessages {
    Q_DECLARE_TR_FUNCTIONS(ErrorMessages)
};
}

QString errorMessageFor(const FieldError& error)
{
    switch (error.kind) {
    case FieldErrorKind::zipCodeTooLong:
        return ErrorMessages::tr("The zip code is too long");
    case FieldErrorKind::zipCodeTooShort:
        return ErrorMessages::tr("The zip code is too short");
    case FieldErrorKind::taxNumberTooLong:
        return ErrorMessages::tr("The NIP/VAT number is too long");
    case FieldErrorKind::taxNumberTooShort:
        return ErrorMessages::tr("The NIP/VAT number is too short");
    case FieldErrorKind::countryTooLong:
        return ErrorMessages::tr("The country name is too long");
    case FieldErrorKind::countryTooShort:
        return ErrorMessages::tr("The country name is too short");
    case FieldErrorKind::cityTooLong:
        return ErrorMessages::tr("The city name is too long");
    case FieldErrorKind::cityTooShort:
        return ErrorMessages::tr("City is too short");
    case FieldErrorKind::addressTooLong:
        return ErrorMessages::tr("Address is too long");
    case FieldErrorKind::addressTooShort:
        return ErrorMessages::tr("Address is too short");
    // Both kinds share one text, so the user isn't told whether the date is impossible or only in
    // the future.
    case FieldErrorKind::invalidDate:
    case FieldErrorKind::futureDate:
        return ErrorMessages::tr("Incorrect date");
    case FieldErrorKind::invalidWebsite:
        return ErrorMessages::tr("Invalid website");
    case FieldErrorKind::notInList:
        return ErrorMessages::tr("Select one of the options from the displayed list");
    case FieldErrorKind::surnameTooLong:
        return ErrorMessages::tr("Surname is too long");
    // The minimum of 2 is written into this text, as it is for first names, groups and
    // organizations. If a validator's limit changes, the text and its translations have to change
    // too.
    case FieldErrorKind::surnameTooShort:
        return ErrorMessages::tr("Surname should have at least 2 characters");
    case FieldErrorKind::subgroupAddFailed:
        return ErrorMessages::tr("Failed to add subgroup");
    case FieldErrorKind::subgroupNameTaken:
        return ErrorMessages::tr("A subgroup with the given name already exists");
    case FieldErrorKind::groupAddFailed:
        return ErrorMessages::tr("Failed to add group");
    case FieldErrorKind::groupNameTaken:
        return ErrorMessages::tr("A group with the given name already exists");
    case FieldErrorKind::groupNameTooLong:
        return ErrorMessages::tr("Group name is too long");
    case FieldErrorKind::groupNameTooShort:
        return ErrorMessages::tr("Group name is too short, it should have at least 2 characters");
    case FieldErrorKind::jobTitleTooLong:
        return ErrorMessages::tr("Job title is too long");
    case FieldErrorKind::invalidPhone:
        return ErrorMessages::tr("Invalid phone number");
    case FieldErrorKind::passwordsDiffer:
        // The adjacent literals form one string, and this whole string is the key of the
        // translation. Even a changed space would make tr() fall back to the English text.
        return ErrorMessages::tr(
            "The repeated password is different from the password, correct the entered "
            "passwords");
    // The text states the whole rule, a length of 8 and two types of characters, because this kind
    // alone doesn't tell which part was missed.
    case FieldErrorKind::passwordTooFewKinds:
        return ErrorMessages::tr(
            "Password should have at least 8 characters (including at least two types "
            "from the set: letter, number, special characters)");
    case FieldErrorKind::passwordTooLong:
        return ErrorMessages::tr("Password is too long");
    case FieldErrorKind::passwordTooShort:
        return ErrorMessages::tr("Password is too short");
    case FieldErrorKind::loginTooLong:
        return ErrorMessages::tr("Login is too long");
    case FieldErrorKind::loginTooShort:
        return ErrorMessages::tr("Login is too short");
    case FieldErrorKind::formErrors:
        return ErrorMessages::tr("Form errors");
    case FieldErrorKind::firstNameTooLong:
        return ErrorMessages::tr("Name is too long");
    case FieldErrorKind::firstNameTooShort:
        return ErrorMessages::tr("Name should have at least 2 characters");
    case FieldErrorKind::required:
        return ErrorMessages::tr("Field cannot be empty");
    case FieldErrorKind::emailInUse:
        return ErrorMessages::tr("The given email address is already in use");
    case FieldErrorKind::invalidEmail:
        return ErrorMessages::tr("Invalid email address");
    case FieldErrorKind::emailTooLong:
        return ErrorMessages::tr("Email is too long");
    case FieldErrorKind::consentRequired:
        return ErrorMessages::tr("Consent is required");
    case FieldErrorKind::organizationNameTooLong:
        return ErrorMessages::tr("Organization name is too long");
    case FieldErrorKind::organizationNameTooShort:
        return ErrorMessages::tr(
            "Organization name is too short, it should have at least 2 characters");
    case FieldErrorKind::invalidData:
        return ErrorMessages::tr("Invalid data");
    // The only text that depends on more than the kind. With 0 attempts left the user is asked to
    // generate a new code; with any other value, such as 2, the same code can be entered again.
    case FieldErrorKind::invalidCode:
        return error.attemptsLeft == 0 ? ErrorMessages::tr("Invalid code. Generate the code again")
                                       : ErrorMessages::tr("Invalid code");
    }
    // A kind without a case ends here with an empty text. As the switch has no default, compilers
    // can warn about such a kind.
    return {};
}

// Tells three cases apart: without a failure the text is empty, a failure whose message() is
// nullopt gives "Unknown error", and any other message is returned unchanged. An empty message
// therefore stays empty and isn't replaced by the fallback.
QString errorMessageFor(const ShownFailure& failure)
{
    // Has to come first, because the optional is dereferenced below.
    if (!failure.failure())
        return {};
    const std::optional<QString> message = failure.failure()->error->message();
    return message ? *message : ErrorMessages::tr("Unknown error");
}

QVariant FailureWording::messageFor(const QVariant& failure)
{
    // The types are compared exactly, since value() returns a default-constructed object for a
    // type that it can't convert, and that would give a text for a failure that never happened.
    if (failure.metaType() == QMetaType::fromType<FieldError>())
        return errorMessageFor(failure.value<FieldError>());
    if (failure.metaType() == QMetaType::fromType<ShownFailure>())
        return errorMessageFor(failure.value<ShownFailure>());
    return {};
}
