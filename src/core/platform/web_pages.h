#pragma once

#include <QUrl>

// Return the URLs of pages on the websites of the product and of the service.
QUrl productPage(const QString& path);
QUrl servicePage(const QString& path);
