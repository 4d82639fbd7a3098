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
    int step = 1; // the form, the phone's code, the address's code
    QString email; // that the last code goes to
    bool isBegun = false; // something stands in the form
    bool isRegistered = false;

    bool hasChanges() const { return !isRegistered && (isBegun || step > 1); }

    bool operator==(const CompanySignUpFlowState&) const = default;
};

// The three steps of a company's registration. What the company said, its password too, and its
// token live here alone until the new administrator is signed in.
class CompanySignUpFlowCubit : public EffectStateHolder<CompanySignUpFlowState, FailedSignIn> {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(CompanySignUpFlowState state READ state NOTIFY stateChanged)

public:
    explicit CompanySignUpFlowCubit(QObject* parent = nullptr);

    void setBegun(bool isBegun);
    void advanceToPhoneStep(const CompanySignUpRequest& request, const QString& token);
    void advanceToEmailStep();

    // A failed sign-in goes on where everybody signs in.
    void signInNewAccount(quint32 qvNumber);

    const CompanySignUpRequest& request() const { return m_request; }
    const QString& authorizationToken() const { return m_token; }

private:
    SignInUseCase m_signIn;
    std::shared_ptr<AuthenticationService> m_authentication;
    CompanySignUpRequest m_request;
    QString m_token;
};
