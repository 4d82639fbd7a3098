#include "feature/registration/presentation/company_sign_up_flow_cubit.h"

#include "core/api/settled.h"
#include "core/di/service_container.h"

using namespace Qt::StringLiterals;

CompanySignUpFlowCubit::CompanySignUpFlowCubit(QObject* parent)
    : EffectStateHolder({}, parent)
    , m_signIn(services().build<SignInUseCase>())
    , m_authentication(services().resolve<AuthenticationService>())
{
}

void CompanySignUpFlowCubit::setBegun(bool isBegun)
{
    change([&](auto& next) { next.isBegun = isBegun; });
}

void CompanySignUpFlowCubit::advanceToPhoneStep(
    const CompanySignUpRequest& request, const QString& token)
{
    if (state().step != 1)
        return;
    m_request = request;
    m_token = token;
    emit({.step = 2, .email = request.email});
}

void CompanySignUpFlowCubit::advanceToEmailStep()
{
    if (state().step == 2)
        change([](auto& next) { next.step = 3; });
}

void CompanySignUpFlowCubit::signInNewAccount(quint32 qvNumber)
{
    change([](auto& next) { next.isRegistered = true; });
    const QString number = QString::number(qvNumber);
    const SignInCredentials credentials{
        {SignInIdentityType::numerical, number}, m_request.password};
    deliver(settled(m_signIn(credentials, {})), this, [=, this](const ApiResult<>& result) {
        if (result)
            return; // the signed-in window replaces this page
        m_authentication->markSignedOut();
        logError(u"Could not authenticate user with id: "_s + number, *result.error().error);
        emitEffect({credentials, {}, result.error()});
    });
}
