/*
 * Gives QML the code of the interface language and a way to switch it. The state is only a copy of
 * what the repository publishes, so the repository remains the one source of the language.
 */
#pragma once

#include "core/state/state_holder.h"
#include "core/ui/l10n/language_repository.h"

#include <QtQml/qqmlregistration.h>

struct LanguageState {
    Q_GADGET
    QML_VALUE_TYPE(languageState)
    Q_PROPERTY(QString code MEMBER code)

public:
    QString code;

    bool operator==(const LanguageState&) const = default;
};

class LanguageCubit : public StateHolder<LanguageState> {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(LanguageState state READ state NOTIFY stateChanged)

public:
    explicit LanguageCubit(QObject* parent = nullptr);

    Q_INVOKABLE void switchInterfaceLanguage() const;

private:
    std::shared_ptr<LanguageRepository> m_languages;
    /* The callback uses `this`, so the subscription is kept as a member. Declared last, it is
       destroyed before m_languages. */
    Subscription m_language;
};
