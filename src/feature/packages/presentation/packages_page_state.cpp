#include "feature/packages/presentation/packages_page_state.h"

#include "core/ui/validation/validation.h"
#include "core/ui/validation/validators.h"

using namespace InvoiceInput;

PackagesPageState::PackagesPageState()
{
    inputs[TaxNumber] = InputValue<QString>::optional();
}

PackagesPageState::PackagesPageState(PackageOverview package, const InvoiceData& invoice)
    : PackagesPageState()
{
    isLoaded = true;
    overview = std::move(package);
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

void PackagesPageState::keepEdits(const PackagesPageState& edited, const InvoiceData& before)
{
    const PackagesPageState unedited({}, before);
    if (edited.wantInvoice != unedited.wantInvoice)
        wantInvoice = edited.wantInvoice;
    for (size_t i = 0; i < inputs.size(); ++i) {
        if (edited.inputs[i].value != unedited.inputs[i].value)
            inputs[i] = edited.inputs[i];
    }
}

PackagesPageState PackagesPageState::validated() const
{
    static const std::array<Validator<QString>, count> validators{OrganizationNameValidator(),
        EmailAddressValidator(), CountryValidator(), ZipCodeValidator(), CityValidator(),
        AddressValidator(), TaxNumberValidator()}; // in the order of the fields
    PackagesPageState next = *this;
    for (size_t i = 0; i < validators.size(); ++i)
        next.inputs[i] = validateInput(inputs[i], validators[i]);
    return next;
}

bool PackagesPageState::hasErrors() const
{
    return std::ranges::any_of(
        inputs, [](const TextInput& input) { return hasInputErrors(input); });
}

InvoiceData PackagesPageState::invoice() const
{
    return {.wantInvoice = wantInvoice,
        .name = inputs[CompanyName].value,
        .email = inputs[Email].value,
        .country = inputs[Country].value,
        .city = inputs[City].value,
        .nip = inputs[TaxNumber].value,
        .postalCode = inputs[PostalCode].value,
        .street = inputs[Street].value};
}
