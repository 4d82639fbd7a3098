#pragma once

#include <QString>

// The language in which services reply, "en" or "pl": that of the interface.
QString serviceLanguage();
