/*
 * Identifies what is wrong with a form value by a code, with no message text. Validators create
 * these errors, ValidationErrors collects them, and the form inputs hand them to QML as a list.
 */
#pragma once

#include <QtQml/qqmlregistration.h>

#include <QObject>

#ifndef Q_MOC_RUN
#include <optional>
#endif

// An error in the value of a form field.
struct FieldError {
    Q_GADGET
    QML_VALUE_TYPE(fieldError)

public:
    // The numbers follow the order, so inserting a kind renumbers those after it.
    enum class Kind {
        zipCodeTooLong,
        zipCodeTooShort,
        taxNumberTooLong,
        taxNumberTooShort,
        countryTooLong,
        countryTooShort,
        cityTooLong,
        cityTooShort,
        addressTooLong,
        addressTooShort,
        invalidDate,
        futureDate,
        invalidWebsite,
        notInList,
        surnameTooLong,
        surnameTooShort,
        subgroupAddFailed,
        subgroupNameTaken,
        groupAddFailed,
        groupNameTaken,
        groupNameTooLong,
        groupNameTooShort,
        jobTitleTooLong,
        invalidPhone,
        passwordsDiffer,
        passwordTooFewKinds,
        passwordTooLong,
        passwordTooShort,
        loginTooLong,
        loginTooShort,
        formErrors,
        firstNameTooLong,
        firstNameTooShort,
        required,
        emailInUse,
        invalidEmail,
        emailTooLong,
        consentRequired,
        organizationNameTooLong,
        organizationNameTooShort,
        invalidData,
        invalidCode,
    };
    Q_ENUM(Kind)

    FieldError() = default;
    // Not explicit, so that a bare kind converts to an error, as in
    // ValidationErrors{FieldErrorKind::required}.
    FieldError(Kind errorKind, std::optional<int> left = {})
        : kind(errorKind)
        , attemptsLeft(left)
    {
    }

    // Includes attemptsLeft, so two invalidCode errors with 2 and 1 attempts left differ, and
    // ValidationErrors keeps both.
    bool operator==(const FieldError&) const = default;

    Kind kind = Kind::required;

    // For invalidCode: how many more codes the user may try. Null if the server didn't report it.
    std::optional<int> attemptsLeft;
};

using FieldErrorKind = FieldError::Kind;
