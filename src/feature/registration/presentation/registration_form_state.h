#pragma once

#include "core/ui/forms/shown_failure.h"
#include "core/ui/validation/input_value.h"
#include "feature/registration/domain/company_account.h"
#include "feature/registration/domain/industry.h"

#ifndef Q_MOC_RUN
#include <array>
#endif

// The inputs of the sign-up form.
namespace SignUpInput {
Q_NAMESPACE
QML_ELEMENT

enum Name {
    Email,
    PhonePrefix,
    PhoneNumber,
    Password,
    RepeatPassword,
    AcceptTerms,
    AcceptPrivacy,
    AcceptMarketing,
    GivenName,
    CompanyName,
    Industry,
    SubIndustry,
    CompanyEmail,
    FamilyName,
    Website,
    TaxNumber,
    City,
    PostalCode,
    Street,
    House,
};
Q_ENUM_NS(Name)

inline constexpr int count = House + 1;
} // namespace SignUpInput

// The registration form of a company. Every value is a text: consents are "true" or "false",
// industries are ids, and a city contains its province and country.
struct RegistrationFormState {
    Q_GADGET
    QML_VALUE_TYPE(registrationFormState)
    Q_PROPERTY(ShownFailure apiError MEMBER apiError)
    Q_PROPERTY(ShownFailure userSectionError MEMBER userSectionError)
    Q_PROPERTY(bool isLoading MEMBER isLoading)
    Q_PROPERTY(bool lacksConsents READ lacksConsents)
    Q_PROPERTY(QStringList industryNames READ industryNames)
    Q_PROPERTY(QStringList subIndustryNames READ subIndustryNames)
    Q_PROPERTY(QString industryName READ industryName)
    Q_PROPERTY(QString subIndustryName READ subIndustryName)

public:
    RegistrationFormState();

    Q_INVOKABLE TextInput input(SignUpInput::Name name) const { return inputs[name]; }
    Q_INVOKABLE BoolInput consent(SignUpInput::Name name) const;

    bool lacksConsents() const;
    QStringList industryNames() const;
    QStringList subIndustryNames() const;
    QString industryName() const;
    QString subIndustryName() const;

    // Returns the sub-industries of the chosen industry.
    QList<SubIndustryOption> subIndustries() const;

    // Whether the user has typed or chosen anything.
    bool isBegun() const;

    // Returns the form with a validation result for every input.
    RegistrationFormState validated() const;
    bool hasErrors() const;

    // Marks the inputs that the service has rejected. Returns false if the form has no input for
    // any of the fields.
    bool markRejected(const QStringList& fields);

    CompanySignUpRequest request() const;

    ShownFailure apiError;
    ShownFailure userSectionError;
    bool isLoading = false;
    bool isCityChosen = false; // false again after the user has edited the city
    QList<IndustryOption> industries;
    std::array<TextInput, SignUpInput::count> inputs;

    bool operator==(const RegistrationFormState&) const = default;
};
