#include "feature/registration/presentation/company_sign_up_cubit.h"

#include "core/api/settled.h"
#include "core/di/service_container.h"
#include "feature/registration/domain/account_failure.h"

using namespace Qt::StringLiterals;

CompanySignUpCubit::CompanySignUpCubit(QObject* parent)
    : StateHolder({}, parent)
    , m_accounts(services().resolve<CompanyAccountRepository>())
    , m_dictionary(services().resolve<DictionaryRepository>())
{
    // Loads the industries now, and again after each change of the language.
    m_language = services().resolve<LanguageRepository>()->watchInterfaceLanguage().subscribe(
        [this](InterfaceLanguage) { loadIndustries(); });
    connect(this, &StateHolderBase::stateChanged, this, [this] {
        if (m_flow)
            m_flow->setBegun(state().isBegun());
    });
}

void CompanySignUpCubit::loadIndustries()
{
    m_lacksIndustries = false;
    deliver(settled(m_dictionary->fetchCompanyProfiles(), "Failed to load the industries"), this,
        [this, isNewest = m_industries.begin()](const ApiResult<QList<IndustryOption>>& loaded) {
            if (!isNewest())
                return;
            m_lacksIndustries = !loaded;
            if (loaded)
                change([&](auto& next) { next.industries = *loaded; });
        });
}

void CompanySignUpCubit::loadMissingIndustries()
{
    if (m_lacksIndustries)
        loadIndustries();
}

void CompanySignUpCubit::changeInput(SignUpInput::Name input, const QString& text)
{
    change([&](auto& next) {
        next.inputs[input] = next.inputs[input].edited(text);
        if (input == SignUpInput::City)
            next.isCityChosen = false;
    });
}

void CompanySignUpCubit::changeConsent(SignUpInput::Name input, bool isGiven)
{
    changeInput(input, isGiven ? u"true"_s : u"false"_s);
}

void CompanySignUpCubit::chooseIndustry(int row)
{
    const QString id = state().industries.value(row).id;
    if (id == state().inputs[SignUpInput::Industry].value)
        return;
    change([&](auto& next) {
        for (const auto& [input, chosen] :
            {std::pair(SignUpInput::Industry, id), std::pair(SignUpInput::SubIndustry, QString())})
            next.inputs[input] = next.inputs[input].edited(chosen);
    });
}

void CompanySignUpCubit::chooseSubIndustry(int row)
{
    changeInput(SignUpInput::SubIndustry, state().subIndustries().value(row).id);
}

void CompanySignUpCubit::chooseCity(const QString& city)
{
    change([&](auto& next) {
        next.inputs[SignUpInput::City] = next.inputs[SignUpInput::City].edited(city);
        next.isCityChosen = true;
    });
}

void CompanySignUpCubit::submitCompanySignUp()
{
    if (state().isLoading)
        return;
    change([](auto& next) {
        next = next.validated();
        next.apiError = {};
        next.userSectionError = {};
        next.isLoading = !next.hasErrors();
    });
    if (!state().isLoading) {
        Q_EMIT refused();
        return;
    }

    const CompanySignUpRequest request = state().request();
    deliver(settled(m_accounts->createCompanyAccount(request),
                "Failed to create the company's account"),
        this, [this, request](const ApiResult<QString>& token) {
            change([](auto& next) { next.isLoading = false; });
            if (token)
                m_flow->advanceToPhoneStep(request, *token);
            else
                onCreateAccountFailed(token.error());
        });
}

void CompanySignUpCubit::onCreateAccountFailed(const ApiFailure& failure)
{
    const auto* rejected = failure.as<InvalidFieldsFailure>();
    change([&](auto& next) {
        if (rejected && next.markRejected(rejected->fields))
            return;
        if (failure.is<AccountFailure>(AccountFailure::DataRejectedFailure)) {
            next.userSectionError = failure;
        } else if (failure.is<AccountFailure>(AccountFailure::EmailInUseFailure)) {
            TextInput& email = next.inputs[SignUpInput::Email];
            email = email.validated(ValidationErrors{FieldErrorKind::emailInUse});
        } else {
            next.apiError = failure;
        }
    });
    if (state().hasErrors())
        Q_EMIT refused();
}
