#pragma once

#include <QString>

#include <optional>

// The languages that the interface has texts in.
enum class InterfaceLanguage { pl, en };

QString languageCode(InterfaceLanguage language);
std::optional<InterfaceLanguage> languageOfCode(const QString& code);

// The one for a user who hasn't chosen any: Polish on a Polish system, English on all others.
InterfaceLanguage systemInterfaceLanguage();
