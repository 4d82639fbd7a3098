/*
 * Drives a PingPongMonitor with a fake clock, so that minutes of waiting pass at once, and checks
 * the states it publishes. The fixture supplies its inputs: pongs through m_packets, signs of
 * received data through m_arrivals and the unsent byte count through a callback. It records the
 * pings and states that come out.
 */
#include "core/messaging/socket/ping_pong_monitor.h"
#include "fakes/fake_clock.h"

#include <QTest>

using namespace std::chrono_literals;
using enum QVPingPongState;

class PingPongMonitorTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void init()
    {
        m_clock = std::make_shared<FakeClock>();
        m_unsentBytes = 0;
        m_pings = 0;
        m_monitor.emplace(
            m_clock, m_packets, m_arrivals, [this] { ++m_pings; },
            [this] { return m_unsentBytes; });
        m_states.clear();
        m_subscription = m_monitor->states.subscribe(
            [this](QVPingPongState state) { m_states.push_back(state); });
    }

    void sendsAPingEveryMinute()
    {
        m_clock->advance(60s);
        receivePong();
        m_clock->advance(60s);
        QCOMPARE(m_states, (States{pingSent, pongReceived, pingSent}));
        // The ping sent at 120 s gets no pong and times out at 130 s, which doesn't shift the next
        // ping from 180 s.
        m_clock->advance(10s);
        QCOMPARE(m_states.back(), pongTimeout);
        m_clock->advance(50s);
        QCOMPARE(m_states.back(), pingSent);
    }

    void sendsNoPingWhileOneIsPending()
    {
        m_monitor->ping();
        m_clock->advance(3s);
        m_monitor->ping();
        QCOMPARE(m_pings, 1);
        receivePong();
        m_monitor->ping();
        QCOMPARE(m_pings, 2);
        m_clock->advance(9s);
        QCOMPARE(m_states, (States{pingSent, pongReceived, pingSent}));
    }

    // The ping waits behind unsent data.
    void theTimeoutBeginsWhenNoMoreDataIsSent()
    {
        m_unsentBytes = 400'000;
        m_monitor->ping();
        // Nineteen steps of one second lower the count to 20,000. The last drop follows the last
        // tick, so the monitor can't have seen it yet; the 11 s below leave time for that besides
        // the 10 s timeout.
        for (; m_unsentBytes > 20'000; m_unsentBytes -= 20'000)
            m_clock->advance(1s);
        QCOMPARE(m_states, States{pingSent});
        m_clock->advance(9s); // the last 20,000 bytes aren't sent
        QCOMPARE(m_states, States{pingSent});
        m_clock->advance(2s);
        QCOMPARE(m_states, (States{pingSent, pongTimeout}));
    }

    // The pong may wait behind other data, but not for ever.
    void theTimeoutBeginsWithTheLastReceivedData()
    {
        m_monitor->ping();
        for (int i = 0; i < 25; ++i) {
            m_clock->advance(2s);
            m_arrivals.publish({});
        }
        m_clock->advance(9s);
        QCOMPARE(m_states, States{pingSent});
        m_clock->advance(1s);
        QCOMPARE(m_states, (States{pingSent, pongTimeout}));

        m_monitor->ping();
        // Data arrives every second, so there is never a silence of 10 s. The timeout must come
        // from an upper limit on the whole wait, reached within 310 s.
        for (int i = 0; i < 310; ++i) {
            m_arrivals.publish({});
            m_clock->advance(1s);
        }
        QCOMPARE(m_states, (States{pingSent, pongTimeout, pingSent, pongTimeout}));
    }

private:
    using States = std::vector<QVPingPongState>;

    void receivePong() const { m_packets.publish(QVPongMessage()); }

    std::shared_ptr<FakeClock> m_clock;
    StreamPublisher<ServerPacket> m_packets;
    StreamPublisher<std::monostate> m_arrivals;
    qint64 m_unsentBytes = 0;
    int m_pings = 0;
    std::optional<PingPongMonitor> m_monitor;
    States m_states;
    Subscription m_subscription;
};

QTEST_GUILESS_MAIN(PingPongMonitorTest)
#include "ping_pong_monitor_test.moc"
