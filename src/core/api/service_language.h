#pragma once

#include <QString>

// The language that services answer in: the first of the system's languages that they know, "en"
// or "pl". The language chosen in the interface doesn't change it.
QString serviceLanguage();
