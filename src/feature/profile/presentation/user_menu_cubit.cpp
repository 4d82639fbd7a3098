#include "feature/profile/presentation/user_menu_cubit.h"

#include "core/di/service_container.h"
#include "core/platform/web_pages.h"

UserMenuCubit::UserMenuCubit(QObject* parent)
    : StateHolder(false, parent)
    , m_signOut(services().build<SignOutUseCase>())
    , m_pages(services().resolve<ExternalUrlOpener>())
{
}

void UserMenuCubit::openHelp()
{
    m_pages->openExternalUrl(productPage(QStringLiteral("/pl/pytania-i-odpowiedzi-faq/")));
}

void UserMenuCubit::signOut()
{
    if (state())
        return;
    emit(true);
    std::ignore = m_signOut();
}
