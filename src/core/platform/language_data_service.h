#pragma once

#include "core/async/stream.h"

#include <QLocale>
#include <QStringList>

// The codes of the languages that the system prefers, the first one most, such as "pl".
struct LanguageDataService {
    ValueStream<QStringList> systemLanguages{languageCodesOf(QLocale::system())};

    static QStringList languageCodesOf(const QLocale& locale);
};

// Called at each change of the system's settings.
struct PublishSystemLanguagesUseCase {
    std::shared_ptr<LanguageDataService> languages;

    void operator()(const QStringList& codes) const { languages->systemLanguages.set(codes); }
};

// The language in which the services are asked to answer, whatever the interface shows.
struct GetLanguageCodeUseCase {
    std::shared_ptr<LanguageDataService> languages;

    QString operator()() const;
};
