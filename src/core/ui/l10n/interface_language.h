#pragma once

#include <QString>

#include <optional>

// The languages of the interface.
enum class InterfaceLanguage { pl, en };

QString languageCode(InterfaceLanguage language);
std::optional<InterfaceLanguage> languageOfCode(const QString& code);

// The default language: Polish on a Polish system, otherwise English.
InterfaceLanguage systemInterfaceLanguage();
