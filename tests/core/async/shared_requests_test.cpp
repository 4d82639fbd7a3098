#include "core/async/shared_requests.h"

#include <QTest>

class SharedRequestsTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void init()
    {
        m_begun.clear();
        m_heard.clear();
    }

    void oneRequestAnswersAllWhoAskMeanwhile()
    {
        listen("jan");
        listen("jan");
        listen("ewa");
        QCOMPARE(m_begun.size(), 2u);
        m_begun.at(0).completeOnce(7);
        m_begun.at(1).completeOnce(8);
        QCOMPARE(m_heard, (std::vector<std::string>{"jan 7", "jan 7", "ewa 8"}));

        listen("jan");
        m_begun.at(2).completeOnce(9);
        QCOMPARE(m_heard.back(), "jan 9");
    }

    void whatFailsIsToldToAllAndForgotten()
    {
        listen("jan");
        listen("jan");
        m_begun.at(0).completeErrorOnce(std::make_exception_ptr(std::runtime_error("no room")));
        QCOMPARE(m_heard, (std::vector<std::string>{"jan no room", "jan no room"}));

        listen("jan");
        m_begun.at(1).completeOnce(7);
        QCOMPARE(m_heard.back(), "jan 7");
    }

    void whoAsksAgainInAnswerBeginsANewOne()
    {
        const auto twice = [this]() -> Task<> {
            co_await ask("jan");
            co_await ask("jan");
        };
        listen("jan");
        const Task<> asking = twice();
        m_begun.at(0).completeOnce(7);
        m_begun.at(1).completeOnce(8);
        QVERIFY(asking.await_ready());
    }

private:
    Task<int> ask(std::string name)
    {
        return m_requests.ask(std::move(name), [this]() -> Task<int> {
            const Promise<int> reply;
            m_begun.push_back(reply);
            co_return co_await reply;
        });
    }

    void listen(const std::string& name)
    {
        const auto wait = [](auto* self, std::string asked) -> Task<> {
            std::string heard;
            try {
                heard = std::to_string(co_await self->ask(asked));
            } catch (const std::exception& error) {
                heard = error.what();
            }
            self->m_heard.push_back(asked + " " + heard);
        };
        std::ignore = wait(this, name);
    }

    SharedRequests<std::string, int> m_requests;
    std::vector<Promise<int>> m_begun;
    std::vector<std::string> m_heard;
};

QTEST_GUILESS_MAIN(SharedRequestsTest)
#include "shared_requests_test.moc"
