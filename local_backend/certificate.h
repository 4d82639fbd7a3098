#pragma once

#include <QSslConfiguration>

// The certificate of this installation of the back end, made on the first start. Clients trust it
// by its file, certificate.pem in the folder.
QSslConfiguration certificateIn(const QString& folder);
