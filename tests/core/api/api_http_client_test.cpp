#include "core/api/confirmed.h"
#include "core/api/service_language.h"
#include "fakes/fake_http_transport.h"

#include <QJsonDocument>
#include <QTest>

class ApiHttpClientTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void init() { m_transport = std::make_shared<FakeHttpTransport>(); }

    void encodesPathsQueriesAndForms()
    {
        const ApiHttpClient client
            = fakeApiHttpClient(m_transport, ApiHeader::accept | ApiHeader::contentLanguage, {},
                QStringLiteral("https://host.test/api/x/lang,{language}/"));
        std::ignore = client.send({.method = "POST",
            .path = {QStringLiteral("id,cities"), QStringLiteral("a/b?c#%2F ż")},
            .query = {{QStringLiteral("label"), QStringLiteral("Łódź & x=1+1")},
                {QStringLiteral("named"), {}}},
            .body = FormFields{{QStringLiteral("code"), QStringLiteral("1+1=2&a")}}});

        const HttpRequest& sent = m_transport->requests.at(0);
        QCOMPARE(sent.url.toEncoded(),
            "https://host.test/api/x/lang," + serviceLanguage().toLatin1()
                + "/id,cities/a%2Fb%3Fc%23%252F%20%C5%BC"
                  "?label=%C5%81%C3%B3d%C5%BA%20%26%20x%3D1%2B1&named");
        QCOMPARE(sent.body, "code=1%2B1%3D2%26a");
        QCOMPARE(sent.headers,
            (HttpHeaders{{"Content-Type", "application/x-www-form-urlencoded"},
                {"Accept", "application/json"},
                {"Content-Language", serviceLanguage().toLatin1()}}));
    }

    void refusesPathSegmentsOfDots()
    {
        const ApiHttpClient client = fakeApiHttpClient(m_transport);
        bool isRefused = false;
        const auto call = [&]() -> Task<> {
            try {
                std::ignore
                    = co_await client.send({.method = "GET", .path = {QStringLiteral("..")}});
            } catch (const std::invalid_argument&) {
                isRefused = true;
            }
        };
        std::ignore = call();
        QVERIFY(isRefused);
        QVERIFY(m_transport->requests.empty());
    }

    void needsASignedInUserForAnAuthorization()
    {
        const ApiRequest request{.method = "GET", .path = {QStringLiteral("me")}};
        std::ignore = fakeApiHttpClient(m_transport, ApiHeader::authorization, QStringLiteral("T1"))
                          .send(request);
        QCOMPARE(
            m_transport->requests.at(0).headers, (HttpHeaders{{"Authorization", "IMToken T1"}}));

        const auto refused
            = await(fakeApiHttpClient(m_transport, ApiHeader::authorization).send(request));
        QVERIFY(refused.error().as<ApiUnauthorizedException>());
        QCOMPARE(m_transport->requests.size(), 1);
    }

    void repeatsARequestOnceAfterAReconnection()
    {
        const auto authorization = std::make_shared<FakeApiAuthorization>();
        authorization->token = QStringLiteral("T1");
        authorization->comesBack = true;
        ApiHttpClient client = fakeApiHttpClient(m_transport, ApiHeader::authorization);
        client.authorization = authorization;
        const auto isAnswered = [&](const QByteArray& method) {
            return bool(await(client.send({.method = method})));
        };
        QVERIFY(!isAnswered("GET"));
        QCOMPARE(m_transport->requests.size(), 2);
        QVERIFY(!isAnswered("POST")); // the service may have carried out the request
        QCOMPARE(m_transport->requests.size(), 3);
        const ApiRequest upload{
            .method = "PUT", .whenOffline = WhenOffline::waits, .isRepeatable = true};
        QVERIFY(!await(client.send(upload)));
        QCOMPARE(m_transport->requests.size(), 5);

        authorization->current.request_stop(); // another user has signed in
        QVERIFY(!isAnswered("GET"));
        QCOMPARE(m_transport->requests.size(), 6);
        QVERIFY(m_transport->requests.back().stop.stop_requested());
    }

    // Changes don't wait, because the user may not want them any more when the connection is back.
    void whenOfflineDecidesWhichRequestsWait()
    {
        ApiHttpClient client = fakeApiHttpClient(m_transport, ApiHeader::authorization);
        auto& authorization = static_cast<FakeApiAuthorization&>(*client.authorization);
        const auto back = std::make_shared<Promise<std::optional<QString>>>();
        authorization.pending = back;
        std::vector<Task<ApiResult<HttpReply>>> calls;
        for (const ApiRequest& request : std::vector<ApiRequest>{{.method = "GET"},
                 {.method = "GET", .whenOffline = WhenOffline::fails}, {.method = "DELETE"},
                 {.method = "PUT", .whenOffline = WhenOffline::waits}})
            calls.push_back(client.send(request));
        QVERIFY(!calls[0].await_ready() && !calls[3].await_ready());
        for (const int failed : {1, 2}) {
            const auto answer = await(std::move(calls[failed]));
            QVERIFY(answer.error().as<NotSentFailure>() && !answer.error().mayHaveHappened);
        }
        back->completeOnce(QStringLiteral("T1"));
        QCOMPARE(m_transport->requests.size(), 2);
    }

    void confirmedChecksTheStateAfterALostAnswer_data()
    {
        QTest::addColumn<int>("status"); // 0: no reply
        QTest::addColumn<bool>("isChecked");
        QTest::newRow("lost") << 0 << true;
        QTest::newRow("a gateway's") << 502 << true;
        QTest::newRow("unreadable") << 200 << true;
        QTest::newRow("refused") << 409 << false;
    }

    void confirmedChecksTheStateAfterALostAnswer()
    {
        QFETCH(int, status);
        QFETCH(bool, isChecked);
        if (status != 0)
            m_transport->reply = HttpReply{.status = status, .body = {}};
        const auto answer
            = await(fakeApiHttpClient(m_transport).send({.method = "PUT"}, ignoreResult))
                  .mapFailure([](const ApiFailure&) { return UnknownFailure(); });
        for (const bool hasHappened : {true, false}) {
            int checks = 0;
            const auto check = [&]() -> Task<bool> {
                ++checks;
                co_return hasHappened;
            };
            const ApiResult<> result = await(confirmed(answer, check));
            QCOMPARE(checks, isChecked ? 1 : 0);
            QCOMPARE(result.has_value(), isChecked && hasHappened);
        }
    }

    void readsReplies_data()
    {
        QTest::addColumn<int>("status");
        QTest::addColumn<QByteArray>("body");
        QTest::addColumn<QString>("outcome");

        const auto add = [](const char* name, int status, const char* body, const char* outcome) {
            QTest::newRow(name) << status << QByteArray(body) << QString::fromUtf8(outcome);
        };
        add("success", 201, R"({"result": {"name": "Ala"}})", "Ala");
        add("last success", 299, R"({"result": {"name": "Ala"}})", "Ala");
        add("no success any more", 300, R"({"result": {"name": "Ala"}})", "status 300");
        add("no result", 200, R"({"data": 1})", "unreadable");
        add("no body", 200, "", "unreadable");
        add("wrong type", 200, R"({"result": {"name": 1}})", "unreadable");
        add("broken UTF-8", 200, "{\"result\": {\"name\": \"\xff\"}}", "unreadable");
        add("details", 403, R"({"result": {"status": 3}})", "details 3 - -");
        add("all details", 404,
            R"({"result": {"status": 2.0, "appStatus": 11, "errorMsg": "x", "invalidFields": ["a"]}})",
            "details 2 11 a");
        add("status as a text", 500, R"({"result": {"status": "2"}})", "status 500");
        add("fields that are no texts", 500, R"({"result": {"status": 2, "invalidFields": [1]}})",
            "status 500");
        add("a page", 500, "<html>", "status 500");
    }

    void readsReplies()
    {
        QFETCH(int, status);
        QFETCH(QByteArray, body);
        QFETCH(QString, outcome);
        m_transport->reply = HttpReply{.status = status, .body = body};

        const ApiResult<QString> result = await(fakeApiHttpClient(m_transport)
                .send({.method = "GET", .path = {QStringLiteral("x")}},
                    [](const QJsonObject& object) {
                        return JsonFields(object).text(QStringLiteral("name"));
                    }));
        QCOMPARE(result.fold([](const QString& name) { return name; }, describe), outcome);
    }

    void largeRepliesDontBlockTheWindow()
    {
        const QByteArray filler(JsonWorkerPool::maxReadOnMainThread, 'x');
        m_transport->reply
            = HttpReply{.status = 200, .body = "{\"result\": {\"name\": \"" + filler + "\"}}"};
        QThread* readBy = nullptr;
        bool isDone = false;
        const auto call = [&]() -> Task<> {
            std::ignore = co_await fakeApiHttpClient(m_transport)
                              .send({.method = "GET", .path = {}},
                                  [&](const QJsonObject&) { readBy = QThread::currentThread(); });
            isDone = true;
        };
        std::ignore = call();
        QVERIFY(!isDone);
        QTRY_VERIFY(isDone);
        QVERIFY(readBy != thread());
    }

private:
    static QString describe(const ApiFailure& failure)
    {
        if (const auto* details = failure.as<HttpErrorBodyFailure>()) {
            return QStringLiteral("details %1 %2 %3")
                .arg(details->status)
                .arg(
                    details->appStatus ? QString::number(*details->appStatus) : QStringLiteral("-"),
                    details->invalidFields.value_or(QStringList{QStringLiteral("-")}).join(u','));
        }
        if (const auto* status = failure.as<HttpStatusFailure>())
            return QStringLiteral("status %1").arg(status->statusCode);
        return failure.as<UnreadableReplyFailure>() ? QStringLiteral("unreadable") : QString();
    }

    template <class T>
    static T await(Task<T> task)
    {
        std::optional<T> result;
        const auto wait = [&]() -> Task<> { result.emplace(co_await task); };
        std::ignore = wait();
        return std::move(result).value();
    }

    std::shared_ptr<FakeHttpTransport> m_transport;
};

QTEST_GUILESS_MAIN(ApiHttpClientTest)
#include "api_http_client_test.moc"
