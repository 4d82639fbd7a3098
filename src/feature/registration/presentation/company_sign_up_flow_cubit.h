#pragma once

#include "core/state/state_holder.h"
#include "feature/authentication/domain/failed_sign_in.h"
#include "feature/registration/domain/company_account.h"

#include <QtQml/qqmlregistration.h>

struct CompanySignUpFlowState {
    Q_GADGET
    QML_VALUE_TYPE(companySignUpFlowState)
    Q_PROPERTY(int step MEMBER step)
    Q_PROPERTY(QString email MEMBER email)
    Q_PROPERTY(bool hasChanges READ hasChanges)

public:
    int step = 1; // 1: the form, 2: the code from the SMS, 3: the code from the e-mail
    QString email; // the address that gets the code of step 3
    bool isBegun = false; // the form contains something
    bool isRegistered = false;

    bool hasChanges() const { return !isRegistered && (isBegun || step > 1); }

    bool operator==(const CompanySignUpFlowState&) const = default;
};

// The three steps of a company's registration. The request, which contains the password, and the
// company's token are stored only here, until the new administrator is signed in.
class CompanySignUpFlowCubit : public EffectStateHolder<CompanySignUpFlowState, FailedSignIn> {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(CompanySignUpFlowState state READ state NOTIFY stateChanged)

public:
    explicit CompanySignUpFlowCubit(QObject* parent = nullptr);

    void setBegun(bool isBegun);
    void advanceToPhoneStep(const CompanySignUpRequest& request, const QString& token);
    void advanceToEmailStep();

    // If the sign-in fails, the sign-in page opens with the same credentials and the error.
    void signInNewAccount(quint32 qvNumber);

    const CompanySignUpRequest& request() const { return m_request; }
    const QString& authorizationToken() const { return m_token; }

private:
    SignInUseCase m_signIn;
    std::shared_ptr<AuthenticationService> m_authentication;
    CompanySignUpRequest m_request;
    QString m_token;
};
