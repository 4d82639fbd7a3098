#pragma once

#include <QStringView>

#ifndef Q_MOC_RUN
#include <vector>
#endif

// Returns the web addresses in a text, such as "https://orvo.pl/a" and "www.orvo.pl". The
// punctuation and the brackets around them are left out.
std::vector<QStringView> webAddressesIn(QStringView text);
