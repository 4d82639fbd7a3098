/*
 * Passes the repository's language on to QML as a code. A switch goes to the repository, and the
 * new state comes back through the subscription.
 */
#include "core/ui/l10n/language_cubit.h"

#include "core/di/service_container.h"

LanguageCubit::LanguageCubit(QObject* parent)
    : StateHolder({}, parent)
    , m_languages(services().resolve<LanguageRepository>())
{
    m_language = m_languages->watchInterfaceLanguage().subscribe(
        [this](InterfaceLanguage language) { emit({.code = languageCode(language)}); });
}

void LanguageCubit::switchInterfaceLanguage() const
{
    // The task is dropped, so nothing here waits for the choice to be stored.
    std::ignore = m_languages->switchInterfaceLanguage();
}
