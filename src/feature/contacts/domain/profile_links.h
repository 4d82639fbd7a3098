#pragma once

#include <QString>
#include <QUrl>

// Turn text from another user's profile into a link to a web page or a mail address. Return an
// invalid URL for any other text, since the user may have entered any kind of URL.
QUrl websiteAddress(const QString& written);
QUrl mailAddress(const QString& written);
