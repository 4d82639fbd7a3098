#pragma once

#include <QHostAddress>

// Whether the address belongs to the internet: not to this computer, to the network around it, or
// to many at once.
bool isPublicAddress(const QHostAddress& address);
