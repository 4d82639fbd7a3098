#pragma once

#include "fakes/fake_http_transport.h"

#include <deque>

// Returns `replies` one after another. Null means that the reply is lost. After the last one each
// request gets a 404.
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

    // Returns the method, the path and the body of each request since the last call.
    QStringList takeAsked() { return std::exchange(asked, {}); }

    std::deque<std::optional<HttpReply>> replies;
    std::optional<Promise<bool>> pause; // if set, all replies wait until it is completed
    QStringList asked;
};
