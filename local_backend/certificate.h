#pragma once

#include <QSslConfiguration>

// Returns a TLS configuration with the self-signed certificate "certificate.pem" in `folder`.
// Creates the certificate if it doesn't exist. Clients must be configured to trust it.
QSslConfiguration certificateIn(const QString& folder);
