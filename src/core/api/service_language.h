#pragma once

#include <QString>

// The language that services are asked in, "en" or "pl": the one that the window shows.
QString serviceLanguage();
