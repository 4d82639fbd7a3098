#include "feature/registration/presentation/registration_form_state.h"

#include "core/ui/validation/validation.h"
#include "core/ui/validation/validators.h"

using namespace Qt::StringLiterals;
using namespace SignUpInput;

namespace {

using State = RegistrationFormState;

// Inputs of the kind `choice` are sent only if they have a value.
enum class Kind { text, choice, consent };

struct InputRule {
    Name input;
    Kind kind;
    bool isRequired;
    ValidationResult (*validate)(const QString& value, const State& form);
    const char* rejectedAs; // the name in the service's list of invalid fields
    const char* sentAs; // the name in the request; inputs with the same name are joined
};

template <class Validator>
ValidationResult by(const QString& value, const State& /*form*/)
{
    return Validator()(value);
}

ValidationResult anything(const QString& /*value*/, const State& /*form*/)
{
    return ValidationPassed();
}

ValidationResult passwordAgain(const QString& value, const State& form)
{
    return MatchValueValidator{form.inputs[Password].value}(value);
}

ValidationResult consentGiven(const QString& value, const State& /*form*/)
{
    return ConsentValidator()(value == u"true");
}

bool has(const auto& options, const QString& id)
{
    return std::ranges::any_of(options, [&](const auto& option) { return option.id == id; });
}

template <bool (*isOffered)(const QString& value, const State& form)>
ValidationResult offered(const QString& value, const State& form)
{
    return RuleValidator([&](const QString& text) { return isOffered(text, form); })(value);
}

bool isIndustry(const QString& id, const State& form)
{
    return has(form.industries, id);
}

bool isSubIndustry(const QString& id, const State& form)
{
    return has(form.subIndustries(), id);
}

bool isChosenCity(const QString& /*text*/, const State& form)
{
    return form.isCityChosen;
}

constexpr InputRule rules[]{
    {Email, Kind::text, true, by<EmailAddressValidator>, "email", "email"},
    {PhonePrefix, Kind::text, true, by<CallingCodeValidator>, "", "phone"},
    {PhoneNumber, Kind::text, true, by<PhoneDigitsValidator>, "phone", "phone"},
    {Password, Kind::text, true, by<PasswordValidator>, "password", "password"},
    {RepeatPassword, Kind::text, true, passwordAgain, "password", ""},
    {AcceptTerms, Kind::consent, true, consentGiven, "terms_accepted", "terms_accepted"},
    {AcceptPrivacy, Kind::consent, true, consentGiven, "terms_accepted", ""},
    {AcceptMarketing, Kind::consent, false, anything, "terms_commercial_accepted",
        "terms_commercial_accepted"},
    {GivenName, Kind::text, true, by<FirstNameValidator>, "name", "name"},
    {CompanyName, Kind::text, true, by<OrganizationNameValidator>, "companyName", "companyName"},
    {Industry, Kind::choice, false, offered<isIndustry>, "companyProfileID", "companyProfileID"},
    {SubIndustry, Kind::choice, false, offered<isSubIndustry>, "companyIndustryID",
        "companyIndustryID"},
    {CompanyEmail, Kind::text, true, by<EmailAddressValidator>, "companyEmail", "companyEmail"},
    {FamilyName, Kind::text, false, by<SurnameValidator>, "surname", "surname"},
    {Website, Kind::text, false, by<WebsiteValidator>, "webPage", "webPage"},
    {TaxNumber, Kind::text, false, anything, "companyRegistryNumber", "companyRegistryNumber"},
    {City, Kind::choice, false, offered<isChosenCity>, "city", "city"},
    {PostalCode, Kind::text, false, anything, "postCode", "postCode"},
    {Street, Kind::text, false, anything, "street", "street"},
    {House, Kind::text, false, anything, "street", "street"},
};

QString nameOf(const auto& options, const QString& id)
{
    const auto found
        = std::ranges::find_if(options, [&](const auto& item) { return item.id == id; });
    return found == options.end() ? QString() : found->name;
}

QStringList namesOf(const auto& options)
{
    QStringList names;
    names.reserve(options.size());
    for (const auto& option : options)
        names.append(option.name);
    return names;
}

} // namespace

RegistrationFormState::RegistrationFormState()
{
    for (const InputRule& rule : rules) {
        const QString initial = rule.kind == Kind::consent ? u"false"_s : QString();
        inputs[rule.input] = rule.isRequired ? InputValue<QString>::required(initial)
                                             : InputValue<QString>::optional(initial);
    }
    inputs[PhonePrefix].value = u"+48"_s;
}

BoolInput RegistrationFormState::consent(Name name) const
{
    const bool isGiven = inputs[name].value == u"true";
    return InputValue<bool>::required(isGiven).validated(inputs[name].validationResult);
}

bool RegistrationFormState::lacksConsents() const
{
    return hasInputErrors(inputs[AcceptTerms]) || hasInputErrors(inputs[AcceptPrivacy]);
}

QList<SubIndustryOption> RegistrationFormState::subIndustries() const
{
    const auto chosen = std::ranges::find(industries, inputs[Industry].value, &IndustryOption::id);
    return chosen == industries.end() ? QList<SubIndustryOption>() : chosen->subIndustries;
}

QStringList RegistrationFormState::industryNames() const
{
    return namesOf(industries);
}

QStringList RegistrationFormState::subIndustryNames() const
{
    return namesOf(subIndustries());
}

QString RegistrationFormState::industryName() const
{
    return nameOf(industries, inputs[Industry].value);
}

QString RegistrationFormState::subIndustryName() const
{
    return nameOf(subIndustries(), inputs[SubIndustry].value);
}

bool RegistrationFormState::isBegun() const
{
    return !std::ranges::equal(
        inputs, RegistrationFormState().inputs, {}, &TextInput::value, &TextInput::value);
}

RegistrationFormState RegistrationFormState::validated() const
{
    RegistrationFormState next = *this;
    QString& phone = next.inputs[PhoneNumber].value;
    phone = withoutCallingCode(phone, inputs[PhonePrefix].value);
    for (const InputRule& rule : rules) {
        TextInput& input = next.inputs[rule.input];
        input = validateInput(
            input, [&](const QString& value) { return rule.validate(value, *this); });
    }
    return next;
}

bool RegistrationFormState::hasErrors() const
{
    return std::ranges::any_of(
        inputs, [](const TextInput& input) { return hasInputErrors(input); });
}

bool RegistrationFormState::markRejected(const QStringList& fields)
{
    bool isMarked = false;
    for (const InputRule& rule : rules) {
        if (!fields.contains(QLatin1StringView(rule.rejectedAs)))
            continue;
        TextInput& input = inputs[rule.input];
        input = input.validated(ValidationErrors{FieldErrorKind::invalidData});
        isMarked = true;
    }
    return isMarked;
}

CompanySignUpRequest RegistrationFormState::request() const
{
    CompanySignUpRequest request{
        .email = inputs[Email].value, .password = inputs[Password].value, .fields = {}};
    for (const InputRule& rule : rules) {
        const QString name = QString::fromLatin1(rule.sentAs);
        const QString& value = inputs[rule.input].value;
        if (name.isEmpty() || (rule.kind == Kind::choice && value.isEmpty()))
            continue;
        if (!request.fields.isEmpty() && request.fields.last().first == name)
            request.fields.last().second += u' ' + value;
        else
            request.fields.emplace_back(name, value);
    }
    return request;
}
