#pragma once

#include <QString>
#include <QUrl>

// Turn text from another user's profile into a link. The result opens a web page or a mail to that
// address, or it is invalid: the text may contain any URL.
QUrl websiteAddress(const QString& written);
QUrl mailAddress(const QString& written);
