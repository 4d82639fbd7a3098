#pragma once

#include "core/async/clock.h"
#include "feature/registration/presentation/company_sign_up_flow_cubit.h"
#include "feature/registration/presentation/registration_confirm_state.h"

// A step that asks for a code. Only one request runs at a time, because each code counts as an
// attempt.
class ConfirmCodeCubit : public StateHolder<RegistrationConfirmState> {
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Each step has its own")
    Q_PROPERTY(RegistrationConfirmState state READ state NOTIFY stateChanged)
    Q_PROPERTY(CompanySignUpFlowCubit* flow MEMBER m_flow)

public:
    explicit ConfirmCodeCubit(QObject* parent);

    Q_INVOKABLE void changeCode(const QString& text);
    Q_INVOKABLE void confirmCode();

    // Also clears the typed code, which is no longer valid.
    Q_INVOKABLE void resendCode();

protected:
    virtual void confirm(const QString& code) = 0;
    virtual Task<ApiResult<>> requestNewCode() = 0;

    void fail(const ApiFailure& failure);

    std::shared_ptr<CompanyAccountRepository> m_accounts;
    CompanySignUpFlowCubit* m_flow = nullptr;

private:
    std::shared_ptr<Clock> m_clock;
    Subscription m_cooldown;
};

class ConfirmPhoneCubit : public ConfirmCodeCubit {
    Q_OBJECT
    QML_ELEMENT

public:
    explicit ConfirmPhoneCubit(QObject* parent = nullptr)
        : ConfirmCodeCubit(parent)
    {
    }

protected:
    void confirm(const QString& code) override;
    Task<ApiResult<>> requestNewCode() override;
};

class ConfirmEmailCubit : public ConfirmCodeCubit {
    Q_OBJECT
    QML_ELEMENT

public:
    explicit ConfirmEmailCubit(QObject* parent = nullptr)
        : ConfirmCodeCubit(parent)
    {
    }

protected:
    void confirm(const QString& code) override;
    Task<ApiResult<>> requestNewCode() override;
};
