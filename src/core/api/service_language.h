#pragma once

#include <QString>

// The language in which services reply, "en" or "pl". It is the language of the interface.
QString serviceLanguage();
