#include "feature/profile/presentation/user_menu_cubit.h"

#include "core/di/service_container.h"
#include "core/platform/web_pages.h"

static QString shortNameOf(const OwnProfileNames& names)
{
    if (!names.firstName.isEmpty())
        return names.firstName;
    const QString whole = ownProfileDisplayName(
        {.nickname = names.nickname, .firstName = names.firstName, .lastName = names.lastName});
    return whole.section(u' ', 0, 0);
}

UserMenuCubit::UserMenuCubit(QObject* parent)
    : StateHolder({QString::number(services().resolve<SignedInUser>()->number)}, parent)
    , m_signOut(services().build<SignOutUseCase>())
    , m_pages(services().resolve<ExternalUrlOpener>())
{
    m_ownPresence
        = services().resolve<OwnPresence>()->shown.subscribe([this](const OwnStatus& own) {
              change([&](auto& next) { next.description = own.description.value_or(QString()); });
          });
    m_names = services().resolve<OwnProfile>()->names.subscribe([this](const OwnProfileNames& own) {
        change([&](auto& next) { next.shortName = shortNameOf(own); });
    });
}

void UserMenuCubit::openHelp()
{
    m_pages->openExternalUrl(productPage(QStringLiteral("/pl/pytania-i-odpowiedzi-faq/")));
}

void UserMenuCubit::signOut()
{
    if (state().isSigningOut)
        return;
    change([](auto& next) { next.isSigningOut = true; });
    std::ignore = m_signOut();
}
