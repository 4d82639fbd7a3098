#pragma once

#include <QString>
#include <QUrl>

// Where links from somebody's profile lead. What people write there is their own, so a link opens
// a web page or a mail to that address, or it is invalid.
QUrl websiteAddress(const QString& written);
QUrl mailAddress(const QString& written);
