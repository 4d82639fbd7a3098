/*
 * Begins the start-up sign-in as soon as the object is constructed, without waiting for its
 * result.
 */
#include "feature/authentication/presentation/app_start_cubit.h"

#include "core/di/service_container.h"
#include "feature/authentication/domain/startup_sign_in_use_case.h"

AppStartCubit::AppStartCubit(QObject* parent)
    : QObject(parent)
{
    std::ignore = services().build<StartupSignInUseCase>()();
}
