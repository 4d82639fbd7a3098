#include "core/platform/system_network.h"

#include "core/log/log.h"

#include <QNetworkInterface>
#include <QNetworkProxy>
#include <QUdpSocket>

#include <linux/rtnetlink.h>
#include <netinet/in.h>
#include <netinet/tcp.h>
#include <sys/socket.h>
#include <unistd.h>

#include <algorithm>
#include <array>
#include <filesystem>

using namespace std::chrono_literals;

// Returns the address from which the next connection to `target` would begin. Null if there is no
// route. Sends nothing.
static QHostAddress ownAddressTowards(const QHostAddress& target)
{
    QUdpSocket probe;
    probe.setProxy(QNetworkProxy::NoProxy);
    probe.connectToHost(target, 443);
    return probe.localAddress();
}

static bool isInternetReachable()
{
    // Addresses for examples, which belong to no host. They have the same route as most hosts.
    static const QHostAddress targets[]{
        QHostAddress(QStringLiteral("192.0.2.1")), QHostAddress(QStringLiteral("2001:db8::1"))};
    return std::ranges::any_of(
        targets, [](const auto& target) { return !ownAddressTowards(target).isNull(); });
}

namespace {

// The addresses of a TCP connection, which may not be established yet.
struct Connection {
    QHostAddress own;
    QHostAddress server;

    bool operator==(const Connection&) const = default;
};

} // namespace

// Returns null if the file isn't a TCP connection.
static std::optional<Connection> connectionOf(int file)
{
    int protocol = 0;
    socklen_t size = sizeof protocol;
    if (getsockopt(file, SOL_SOCKET, SO_PROTOCOL, &protocol, &size) != 0 || protocol != IPPROTO_TCP)
        return std::nullopt;
    sockaddr_storage own{};
    sockaddr_storage server{};
    size = sizeof own;
    // getpeername() would fail before the connection is established.
    if (getsockname(file, reinterpret_cast<sockaddr*>(&own), &size) != 0
        || getsockopt(file, SOL_SOCKET, SO_PEERNAME, &server, &size) != 0)
        return std::nullopt;
    return Connection{QHostAddress(reinterpret_cast<sockaddr*>(&own)),
        QHostAddress(reinterpret_cast<sockaddr*>(&server))};
}

// Whether the computer can still use `former`, and both addresses are in one network: for example
// those of Wi-Fi and of a cable that was plugged in later, or two IPv6 addresses, which change
// daily.
static bool isInSameNetwork(const QHostAddress& former, const QHostAddress& next)
{
    const auto hasBoth = [&](const QNetworkAddressEntry& entry) {
        return entry.ip() == former && next.isInSubnet(former, entry.prefixLength());
    };
    const QList<QNetworkInterface> interfaces = QNetworkInterface::allInterfaces();
    return std::ranges::any_of(interfaces, [&](const QNetworkInterface& interface) {
        return interface.flags().testFlag(QNetworkInterface::IsRunning)
            && std::ranges::any_of(interface.addressEntries(), hasBoth);
    });
}

// Whether the connection began in another network than the next one would.
static bool isFromFormerNetwork(const Connection& connection)
{
    const QHostAddress next = ownAddressTowards(connection.server);
    if (next.isNull()) // the same network may come back, unless there is another one already
        return isInternetReachable();
    return !next.isEqual(connection.own) && !isInSameNetwork(connection.own, next);
}

template <std::predicate<int, const Connection&> IsDead>
static void endConnections(IsDead isDead)
{
    std::error_code error;
    for (const auto& entry : std::filesystem::directory_iterator("/proc/self/fd", error)) {
        const int file = std::stoi(entry.path().filename());
        const auto connection = connectionOf(file);
        // Meanwhile another thread may have closed the connection and reused its number.
        if (connection && isDead(file, *connection) && connectionOf(file) == connection) {
            logInfo(QStringLiteral("Ends a dead connection"));
            shutdown(file, SHUT_RDWR);
        }
    }
}

void endConnectionsOfFormerNetworks()
{
    endConnections(
        [](int /*file*/, const Connection& connection) { return isFromFormerNetwork(connection); });
}

SystemNetwork::SystemNetwork(std::shared_ptr<Clock> clock)
    : m_clock(std::move(clock))
    , m_reachable(isInternetReachable())
    , m_reports(socket(AF_NETLINK, SOCK_RAW | SOCK_CLOEXEC | SOCK_NONBLOCK, NETLINK_ROUTE))
    , m_notifier(m_reports, QSocketNotifier::Read)
{
    // A new or removed address changes routes, too. IPv6 addresses are also reported each time the
    // router confirms them, which would often wake up a phone.
    sockaddr_nl reports{
        .nl_family = AF_NETLINK, .nl_groups = RTMGRP_IPV4_ROUTE | RTMGRP_IPV6_ROUTE};
    std::ignore = bind(m_reports, reinterpret_cast<sockaddr*>(&reports), sizeof reports);
    QObject::connect(
        &m_notifier, &QSocketNotifier::activated, &m_notifier, [this] { receiveReports(); });
}

SystemNetwork::~SystemNetwork()
{
    close(m_reports);
}

void SystemNetwork::receiveReports()
{
    std::array<char, 8192> unused;
    while (recv(m_reports, unused.data(), unused.size(), 0) > 0) { }
    // A change consists of several steps, between which there may be no route.
    m_check = m_clock->after(300ms, [this] {
        endConnectionsOfFormerNetworks();
        m_reachable.set(isInternetReachable());
        m_changes.publish({});
    });
}

void SystemNetwork::endSilentConnections()
{
    endConnections([](int file, const Connection& /*connection*/) {
        tcp_info info{};
        socklen_t size = sizeof info;
        const bool isKnown = getsockopt(file, IPPROTO_TCP, TCP_INFO, &info, &size) == 0;
        const auto silence = std::min(info.tcpi_last_data_recv, info.tcpi_last_ack_recv);
        return isKnown && info.tcpi_state == TCP_ESTABLISHED && info.tcpi_retransmits > 0
            && std::chrono::milliseconds(silence) >= 10s;
    });
}
