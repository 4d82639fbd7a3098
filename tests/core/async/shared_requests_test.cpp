#include "core/async/shared_requests.h"

#include <QTest>

class SharedRequestsTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void init()
    {
        m_replies.clear();
        m_results.clear();
    }

    void callersShareAPendingRequest()
    {
        request("jan");
        request("jan");
        request("ewa");
        QCOMPARE(m_replies.size(), 2u);
        m_replies.at(0).completeOnce(7);
        m_replies.at(1).completeOnce(8);
        QCOMPARE(m_results, (std::vector<std::string>{"jan 7", "jan 7", "ewa 8"}));

        request("jan");
        m_replies.at(2).completeOnce(9);
        QCOMPARE(m_results.back(), "jan 9");
    }

    void aFailureReachesAllCallersAndIsNotStored()
    {
        request("jan");
        request("jan");
        m_replies.at(0).completeErrorOnce(std::make_exception_ptr(std::runtime_error("no room")));
        QCOMPARE(m_results, (std::vector<std::string>{"jan no room", "jan no room"}));

        request("jan");
        m_replies.at(1).completeOnce(7);
        QCOMPARE(m_results.back(), "jan 7");
    }

    void aCallAfterTheAnswerBeginsANewRequest()
    {
        const auto twice = [this]() -> Task<> {
            co_await ask("jan");
            co_await ask("jan");
        };
        request("jan");
        const Task<> asking = twice();
        m_replies.at(0).completeOnce(7);
        m_replies.at(1).completeOnce(8);
        QVERIFY(asking.await_ready());
    }

private:
    Task<int> ask(std::string name)
    {
        return m_requests.ask(std::move(name), [this]() -> Task<int> {
            const Promise<int> reply;
            m_replies.push_back(reply);
            co_return co_await reply;
        });
    }

    void request(const std::string& name)
    {
        const auto wait = [](auto* self, std::string asked) -> Task<> {
            std::string result;
            try {
                result = std::to_string(co_await self->ask(asked));
            } catch (const std::exception& error) {
                result = error.what();
            }
            self->m_results.push_back(asked + " " + result);
        };
        std::ignore = wait(this, name);
    }

    SharedRequests<std::string, int> m_requests;
    std::vector<Promise<int>> m_replies;
    std::vector<std::string> m_results;
};

QTEST_GUILESS_MAIN(SharedRequestsTest)
#include "shared_requests_test.moc"
