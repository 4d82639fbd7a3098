#pragma once

#include <QHostAddress>

// Whether this is the address of a host on the internet. False for this computer, private networks
// and multicast.
bool isPublicAddress(const QHostAddress& address);

// Returns at most two of a host's addresses: one of each family, if the host has both. IPv4 is
// first, because IPv6 often doesn't work, which is known only after a long timeout.
QList<QHostAddress> addressesToTry(const QList<QHostAddress>& addresses);
