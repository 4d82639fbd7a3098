#include "core/api/public_address.h"

#include <QtEndian>

#include <algorithm>
#include <span>

namespace {

struct Network {
    const char* address;
    int prefix;

    bool contains(const QHostAddress& other) const
    {
        return other.isInSubnet(QHostAddress(QString::fromLatin1(address)), prefix);
    }
};

// Reserved networks, from the registries of special-purpose addresses.
constexpr Network specialIPv4[]{
    {"0.0.0.0", 8}, {"10.0.0.0", 8}, {"100.64.0.0", 10}, // carrier-grade NAT
    {"127.0.0.0", 8}, {"169.254.0.0", 16}, // link-local
    {"172.16.0.0", 12}, {"192.0.0.0", 24}, {"192.0.2.0", 24}, {"192.88.99.0", 24},
    {"192.168.0.0", 16}, {"198.18.0.0", 15}, {"198.51.100.0", 24}, {"203.0.113.0", 24},
    {"224.0.0.0", 3}, // multicast and all higher addresses
};

constexpr Network publicIPv6{"2000::", 3};
constexpr Network specialIPv6[]{{"2001::", 23}, {"2001:db8::", 32}, {"3fff::", 20}};

// A network whose IPv6 addresses contain an IPv4 address, which begins at the byte `offset`.
struct Translation {
    Network network;
    int offset;
};
constexpr Translation translations[]{
    {{"::ffff:0:0", 96}, 12}, {{"64:ff9b::", 96}, 12}, {{"2002::", 16}, 2}};

} // namespace

static bool isIn(std::span<const Network> networks, const QHostAddress& address)
{
    return std::ranges::any_of(
        networks, [&](const Network& network) { return network.contains(address); });
}

bool isPublicAddress(const QHostAddress& address)
{
    if (address.protocol() == QAbstractSocket::IPv4Protocol)
        return !isIn(specialIPv4, address);
    for (const auto& [network, offset] : translations) {
        if (network.contains(address)) {
            const Q_IPV6ADDR bytes = address.toIPv6Address();
            return isPublicAddress(QHostAddress(qFromBigEndian<quint32>(bytes.c + offset)));
        }
    }
    return publicIPv6.contains(address) && !isIn(specialIPv6, address);
}

QList<QHostAddress> addressesToTry(const QList<QHostAddress>& addresses)
{
    static constexpr qsizetype maxAttempts = 2; // each can last until its timeout
    const auto isIPv4 = [](const QHostAddress& address) {
        return address.protocol() == QAbstractSocket::IPv4Protocol;
    };
    const auto firstIPv4 = std::ranges::find_if(addresses, isIPv4);
    const auto firstIPv6 = std::ranges::find_if_not(addresses, isIPv4);
    if (firstIPv4 == addresses.end() || firstIPv6 == addresses.end())
        return addresses.first(std::min(addresses.size(), maxAttempts));
    return {*firstIPv4, *firstIPv6};
}
