#pragma once

#include "core/async/newest_request.h"
#include "core/state/state_holder.h"
#include "core/ui/l10n/language_repository.h"
#include "feature/registration/presentation/company_sign_up_flow_cubit.h"
#include "feature/registration/presentation/registration_form_state.h"

// The form in which a company registers. The state contains passwords, so it is never printed or
// logged.
class CompanySignUpCubit : public StateHolder<RegistrationFormState> {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(RegistrationFormState state READ state NOTIFY stateChanged)
    Q_PROPERTY(CompanySignUpFlowCubit* flow MEMBER m_flow)

public:
    explicit CompanySignUpCubit(QObject* parent = nullptr);

    Q_INVOKABLE void changeInput(SignUpInput::Name input, const QString& text);
    Q_INVOKABLE void changeConsent(SignUpInput::Name input, bool isGiven);

    // `row` is an index in the list that is shown; -1 clears the choice.
    Q_INVOKABLE void chooseIndustry(int row);
    Q_INVOKABLE void chooseSubIndustry(int row);
    Q_INVOKABLE void chooseCity(const QString& city);

    // Called when the list of industries opens. Repeats the request if the last one has failed.
    Q_INVOKABLE void loadMissingIndustries();

    Q_INVOKABLE void submitCompanySignUp();

Q_SIGNALS:
    // Some inputs are invalid, and may be scrolled out of view.
    void refused();

private:
    void loadIndustries();
    void onCreateAccountFailed(const ApiFailure& failure);

    std::shared_ptr<CompanyAccountRepository> m_accounts;
    std::shared_ptr<DictionaryRepository> m_dictionary;
    CompanySignUpFlowCubit* m_flow = nullptr;
    NewestRequest m_industries;
    bool m_lacksIndustries = false; // the last request failed
    Subscription m_language;
};
