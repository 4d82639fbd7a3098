#pragma once

#include <QUrl>

// Pages of the product's public site, and of the service's.
QUrl productPage(const QString& path);
QUrl servicePage(const QString& path);
