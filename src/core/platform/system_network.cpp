#include "core/platform/system_network.h"

#include "core/log/log.h"

#include <QNetworkProxy>
#include <QUdpSocket>

#include <linux/rtnetlink.h>
#include <netinet/in.h>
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

static bool isDead(const Connection& connection)
{
    const QHostAddress next = ownAddressTowards(connection.server);
    if (next.isNull()) // the same network may come back, unless there is another one already
        return isInternetReachable();
    // A computer's IPv6 address changes daily within its subnet. Connections from the former one
    // work until the computer gives it up.
    return next != connection.own
        && !(next.isInSubnet(connection.own, 64) && QUdpSocket().bind(connection.own));
}

void endDeadConnections()
{
    std::error_code error;
    for (const auto& entry : std::filesystem::directory_iterator("/proc/self/fd", error)) {
        const int file = std::stoi(entry.path().filename());
        const auto connection = connectionOf(file);
        if (connection && isDead(*connection)) {
            logInfo(QStringLiteral("Ends a connection that began in another network"));
            shutdown(file, SHUT_RDWR);
        }
    }
}

SystemNetwork::SystemNetwork(std::shared_ptr<Clock> clock)
    : m_clock(std::move(clock))
    , m_reachable(isInternetReachable())
    , m_reports(socket(AF_NETLINK, SOCK_RAW | SOCK_CLOEXEC | SOCK_NONBLOCK, NETLINK_ROUTE))
    , m_notifier(m_reports, QSocketNotifier::Read)
{
    sockaddr_nl reports{.nl_family = AF_NETLINK,
        .nl_groups
        = RTMGRP_IPV4_IFADDR | RTMGRP_IPV4_ROUTE | RTMGRP_IPV6_IFADDR | RTMGRP_IPV6_ROUTE};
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
        endDeadConnections();
        m_reachable.set(isInternetReachable());
    });
}
