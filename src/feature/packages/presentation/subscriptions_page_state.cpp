/*
 * Holds the invoice form next to a subscription overview: the constructor fills it, validated()
 * checks it and invoice() reads it out again. The stored data isn't part of what keepEdits() reads
 * from the edited state, so the caller has to pass in the invoice that the form was filled from.
 * Inputs, validators and InvoiceInput::Name share one order.
 */
#include "feature/packages/presentation/subscriptions_page_state.h"

#include "core/ui/validation/validation.h"
#include "core/ui/validation/validators.h"

using namespace InvoiceInput;

SubscriptionsPageState::SubscriptionsPageState()
{
    // Runs before the delegating constructor fills the form, so that an empty tax number is
    // accepted from the start.
    inputs[TaxNumber] = InputValue<QString>::optional();
}

SubscriptionsPageState::SubscriptionsPageState(
    SubscriptionOverview subscription, const InvoiceData& invoice)
    : SubscriptionsPageState()
{
    isLoaded = true;
    overview = std::move(subscription);
    wantInvoice = invoice.wantInvoice;
    const auto fill
        = [this](Name name, const QString& text) { inputs[name] = inputs[name].edited(text); };
    fill(CompanyName, invoice.name);
    fill(Email, invoice.email);
    fill(Country, invoice.country);
    fill(PostalCode, invoice.postalCode);
    fill(City, invoice.city);
    fill(Street, invoice.street);
    fill(TaxNumber, invoice.nip.value_or(QString()));
}

// Called on the newly loaded state. `before` must be the invoice that `edited` was built from;
// with a newer one, fields that the service has changed would look like edits by the user and keep
// their old text.
void SubscriptionsPageState::keepEdits(
    const SubscriptionsPageState& edited, const InvoiceData& before)
{
    const SubscriptionsPageState unedited({}, before);
    if (edited.wantInvoice != unedited.wantInvoice)
        wantInvoice = edited.wantInvoice;
    for (size_t i = 0; i < inputs.size(); ++i) {
        // The whole input is taken over, together with its validation result, and not just the
        // text.
        if (edited.inputs[i].value != unedited.inputs[i].value)
            inputs[i] = edited.inputs[i];
    }
}

SubscriptionsPageState SubscriptionsPageState::validated() const
{
    static const std::array<Validator<QString>, count> validators{OrganizationNameValidator(),
        EmailAddressValidator(), CountryValidator(), ZipCodeValidator(), CityValidator(),
        AddressValidator(), TaxNumberValidator()}; // in the order of the fields
    // Works on a copy, so the caller has to store the result before hasErrors() can see it.
    SubscriptionsPageState next = *this;
    for (size_t i = 0; i < validators.size(); ++i)
        next.inputs[i] = validateInput(inputs[i], validators[i]);
    return next;
}

bool SubscriptionsPageState::hasErrors() const
{
    return std::ranges::any_of(
        inputs, [](const TextInput& input) { return hasInputErrors(input); });
}

InvoiceData SubscriptionsPageState::invoice() const
{
    // A blank tax number is returned as an empty text rather than as a missing value.
    return {.wantInvoice = wantInvoice,
        .name = inputs[CompanyName].value,
        .email = inputs[Email].value,
        .country = inputs[Country].value,
        .city = inputs[City].value,
        .nip = inputs[TaxNumber].value,
        .postalCode = inputs[PostalCode].value,
        .street = inputs[Street].value};
}
