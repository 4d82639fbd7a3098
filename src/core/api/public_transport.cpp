#include "core/api/public_transport.h"

#include "core/api/public_address.h"
#include "core/async/race.h"
#include "core/log/log.h"

#include <QHostInfo>
#include <QNetworkProxy>

static constexpr int maxRedirects = 10;

// A proxy resolves host names itself, including names that this computer can't resolve.
static bool hasProxy(const QUrl& url)
{
    const auto proxies = QNetworkProxyFactory::proxyForQuery(QNetworkProxyQuery(url));
    return !proxies.isEmpty() && proxies.first().type() != QNetworkProxy::NoProxy;
}

static Task<QList<QHostAddress>> addressesOf(QString host, std::stop_token stop)
{
    const Promise<QHostInfo> found;
    const std::stop_callback end(stop, [found] { found.completeOnce(QHostInfo()); });
    QHostInfo::lookupHost(host, [found](const QHostInfo& info) { found.completeOnce(info); });
    co_return (co_await found).addresses();
}

// Returns the URL to which the reply redirects. Null if there is none or if it isn't safe.
static std::optional<QUrl> redirectOf(const HttpReply& reply, const QUrl& url)
{
    static constexpr std::array redirects{301, 302, 303, 307, 308};
    const auto location = reply.header("Location");
    if (!location || std::ranges::find(redirects, reply.status) == redirects.end())
        return std::nullopt;
    const QUrl next = url.resolved(QUrl::fromEncoded(*location));
    const bool isLessSafe = url.scheme() == u"https" && next.scheme() != u"https";
    return isWebAddress(next) && !isLessSafe ? std::optional(next) : std::nullopt;
}

PublicTransport::PublicTransport(
    std::shared_ptr<HttpTransport> network, const QStringList& ownHosts)
    : m_network(std::move(network))
    , m_ownHosts(ownHosts)
{
}

bool PublicTransport::isOwn(const QUrl& url) const
{
    return m_ownHosts.contains(url.authority(), Qt::CaseInsensitive);
}

Task<std::optional<HttpReply>> PublicTransport::send(HttpRequest request)
{
    if (!request.followsRedirects)
        co_return co_await m_network->send(std::move(request));
    for (int redirects = 0;; ++redirects) {
        const auto reply = co_await sendOnce(request);
        const auto next = reply ? redirectOf(*reply, request.url) : std::nullopt;
        if (!next || redirects == maxRedirects)
            co_return reply;
        request.url = *next;
    }
}

// Resolves the name only once, so that the request goes to the addresses that were checked.
Task<std::optional<HttpReply>> PublicTransport::sendOnce(HttpRequest request)
{
    const QList<QHostAddress> addresses = co_await addressesOf(request.url.host(), request.stop);
    if (!isOwn(request.url) && !std::ranges::all_of(addresses, isPublicAddress)) {
        logWarning(QStringLiteral("%1 is refused, because it isn't on the internet")
                .arg(request.url.host()));
        co_return HttpReply{.status = 403};
    }
    if (request.stop.stop_requested())
        co_return std::nullopt;
    if (hasProxy(request.url)) {
        request.address = request.url.host(); // so that m_network doesn't follow redirects
        co_return co_await m_network->send(std::move(request));
    }
    std::optional<HttpReply> reply;
    for (const QHostAddress& address : addressesToTry(addresses)) {
        request.address = address.toString();
        reply = co_await m_network->send(request);
        if (reply)
            break;
    }
    co_return reply;
}
