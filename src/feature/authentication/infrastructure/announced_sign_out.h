#pragma once

#include "core/messaging/forced_sign_out.h"
#include "feature/authentication/domain/sign_out_reason.h"
#include "feature/authentication/domain/sign_out_use_case.h"

class AnnouncedSignOut : public ForcedSignOut {
public:
    AnnouncedSignOut(SignOutUseCase signOut, std::shared_ptr<SignOutReasonHolder> announced)
        : m_signOut(std::move(signOut))
        , m_announced(std::move(announced))
    {
    }

    Task<> signOut(ApiFailure reason) override;

private:
    SignOutUseCase m_signOut;
    std::shared_ptr<SignOutReasonHolder> m_announced;
};
