/*
 * Fills the invoice form from stored data, validates it and turns it back into InvoiceData. Edits
 * aren't recorded as such: hasChanges() and keepEdits() find them by comparing the inputs with a
 * new form built from the same stored data. The inputs are indexed by InvoiceInput::Name, and
 * hasErrors() reads the results that validated() has put into its copy.
 */
#include "feature/packages/presentation/packages_page_state.h"

#include "core/ui/validation/validation.h"
#include "core/ui/validation/validators.h"

using namespace InvoiceInput;

PackagesPageState::PackagesPageState()
{
    // The other constructor delegates to this one, so the tax number is already optional when
    // fill() edits it.
    inputs[TaxNumber] = InputValue<QString>::optional();
}

PackagesPageState::PackagesPageState(PackageOverview package, const InvoiceData& stored)
    : PackagesPageState()
{
    progress.end(true);
    overview = std::move(package);
    wantInvoice = stored.wantInvoice;
    this->stored = stored;
    const auto fill
        = [this](Name name, const QString& text) { inputs[name] = inputs[name].edited(text); };
    fill(CompanyName, stored.name);
    fill(Email, stored.email);
    fill(Country, stored.country);
    fill(PostalCode, stored.postalCode);
    fill(City, stored.city);
    fill(Street, stored.street);
    fill(TaxNumber, stored.nip.value_or(QString()));
}

bool PackagesPageState::hasChanges() const
{
    // Only the texts are compared, so validation results don't count as changes. A missing tax
    // number becomes an empty text in both forms and is therefore equal. While no invoice is
    // wanted, edited fields don't count either.
    return !isForbidden && wantInvoice
        && !std::ranges::equal(
            inputs, PackagesPageState({}, stored).inputs, {}, &TextInput::value, &TextInput::value);
}

void PackagesPageState::keepEdits(const PackagesPageState& edited)
{
    // If the stored city was A, the user typed B and the service now has C, then B is kept. If the
    // user had left A alone, C is shown.
    const PackagesPageState unedited({}, edited.stored);
    if (edited.wantInvoice != unedited.wantInvoice)
        wantInvoice = edited.wantInvoice;
    for (size_t i = 0; i < inputs.size(); ++i) {
        if (edited.inputs[i].value != unedited.inputs[i].value)
            inputs[i] = edited.inputs[i];
    }
}

PackagesPageState PackagesPageState::validated() const
{
    // The index picks both the input and its validator, so a change to the enum needs the same
    // change here: index 3 is PostalCode and ZipCodeValidator.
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
