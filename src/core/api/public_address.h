#pragma once

#include <QHostAddress>

// Whether this is the address of a host on the internet. False for this computer, private networks
// and multicast.
bool isPublicAddress(const QHostAddress& address);
