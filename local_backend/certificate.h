#pragma once

#include <QSslConfiguration>

// Returns a TLS configuration with the self-signed certificate in `folder`, which is created at the
// first start. Clients must add its file certificate.pem to their trusted certificates.
QSslConfiguration certificateIn(const QString& folder);
