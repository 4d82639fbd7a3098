/*
 * Builds the discovery request, sends it and reads a host and port from the reply. A missing reply
 * ends the search at once, as does a 200 reply without a valid address; other statuses lead to
 * another attempt.
 */
#include "core/messaging/socket/server_discovery.h"

#include "core/async/race.h"

#include <QRegularExpression>

using namespace std::chrono_literals;

std::optional<ServerAddress> parseServerAddress(const QString& body)
{
    // The address is short. A search through a long reply would only take time.
    static const QRegularExpression pattern(QStringLiteral(R"(\b\S+:\S+\b)"));
    const QStringList pieces = pattern.match(body.left(1000)).captured().split(u':');
    // Text without a match gives one empty piece, and "a:b:1" gives three, so both are refused.
    if (pieces.size() != 2)
        return std::nullopt;
    bool isNumber = false;
    const quint16 port = pieces[1].toUShort(&isNumber);
    QUrl url;
    url.setHost(pieces[0], QUrl::StrictMode);
    if (!isNumber || port == 0 || !url.isValid() || url.host().isEmpty())
        return std::nullopt;
    return ServerAddress{pieces[0], port};
}

QUrl discoveryRequest(const QString& discoveryHost, const QString& qvNumber,
    const QString& clientVersion, bool useTls)
{
    const QString scheme = useTls ? QStringLiteral("https") : QStringLiteral("http");
    // Both values are encoded here, so an "&" in them can't begin another parameter, and
    // fromEncoded() keeps the escapes.
    const QByteArray query = "fmnumber=" + QUrl::toPercentEncoding(qvNumber)
        + "&version=" + QUrl::toPercentEncoding(clientVersion) + "&tls2=1&websocket=1";
    return QUrl::fromEncoded(
        scheme.toLatin1() + "://" + discoveryHost.toUtf8() + "/appsvc/appmsg_ver11.asp?" + query);
}

Task<std::optional<ServerAddress>> ServerAddressResolver::discoverServer(
    this ServerAddressResolver self, QUrl request, std::function<bool()> isWanted)
{
    // Counting from 10 down to 0 allows eleven requests: the first and ten repeats, with 5 seconds
    // after each failure.
    for (int attemptsLeft = 10; attemptsLeft >= 0 && isWanted(); --attemptsLeft) {
        const std::optional<HttpReply> reply = co_await self.transport->send(
            {.method = "GET", .url = request, .headers = {{"Accept", "text/plain"}}});
        if (!reply)
            co_return std::nullopt;
        if (reply->status == 200)
            co_return parseServerAddress(QString::fromUtf8(reply->body));
        co_await waitFor(self.clock, 5s);
    }
    co_return std::nullopt;
}
