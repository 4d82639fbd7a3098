#include "core/ui/l10n/language_cubit.h"

#include "core/di/service_container.h"

LanguageCubit::LanguageCubit(QObject* parent)
    : StateHolder({}, parent)
    , m_switchLanguage(services().build<SwitchInterfaceLanguageUseCase>())
{
    const auto watchLanguage = services().build<WatchInterfaceLanguageUseCase>();
    m_language = watchLanguage().subscribe(
        [this](InterfaceLanguage language) { emit({.code = languageCode(language)}); });
}

void LanguageCubit::switchInterfaceLanguage() const
{
    std::ignore = m_switchLanguage();
}
