#pragma once

#include "fakes/fake_http_transport.h"

#include <deque>

// Services that answer one request after the other as a test has said. A missing reply is a lost
// one; who asks more often than that gets a 404.
class ScriptedServices : public HttpTransport {
public:
    static HttpReply result(const QByteArray& json)
    {
        return {200, {}, R"({"result":)" + json + "}"};
    }
    static HttpReply refusal(int status) { return {status, {}, {}}; }

    Task<std::optional<HttpReply>> send(HttpRequest request) override
    {
        asked.append(QString::fromLatin1(request.method) + u' ' + request.url.path()
            + QString::fromUtf8(request.body.isEmpty() ? "" : ' ' + request.body));
        if (const auto waiting = pause)
            co_await *waiting;
        if (replies.empty())
            co_return refusal(404);
        const auto reply = replies.front();
        replies.pop_front();
        co_return reply;
    }

    // The method, the path and the body of each request since the last look.
    QStringList takeAsked() { return std::exchange(asked, {}); }

    std::deque<std::optional<HttpReply>> replies;
    std::optional<Promise<bool>> pause; // nobody gets a reply before it ends
    QStringList asked;
};
