#include "fakes/active_call.h"
#include "fakes/private_bus.h"
#include "feature/calls/domain/stay_awake_in_calls.h"

#include <QDBusConnection>
#include <QDBusMessage>
#include <QTest>

using namespace Qt::StringLiterals;

static const QString monitor = u"org.gnome.Mutter.IdleMonitor"_s;
static const QString monitorPath = u"/org/gnome/Mutter/IdleMonitor/Core"_s;

namespace {

// The services of GNOME and of other desktops that keep the computer awake.
class Desktop : public QObject {
    Q_OBJECT

public:
    void start()
    {
        const QString gnome = u"org.gnome.SessionManager"_s;
        const QString others = u"org.freedesktop.PowerManagement"_s;
        const auto offer = [this](const QString& path, const QString& interface) {
            m_connection.registerObject(path, interface, this, QDBusConnection::ExportAllSlots);
        };
        offer(u"/org/gnome/SessionManager"_s, gnome);
        offer(monitorPath, monitor);
        offer(u"/org/freedesktop/PowerManagement/Inhibit"_s, others + u".Inhibit"_s);
        for (const QString& service : {gnome, monitor, others})
            QVERIFY(m_connection.registerService(service));
    }

    void leave()
    {
        m_isUsed = false;
        fire(idleWatches);
    }
    void comeBack()
    {
        m_isUsed = true;
        fire(std::exchange(m_returnWatches, {}));
    }

    void restartGnome()
    {
        m_isUsed = true;
        idleWatches.clear();
        m_returnWatches.clear();
        m_connection.unregisterService(monitor);
        m_connection.registerService(monitor);
    }

    QList<quint32> requests() const { return m_inhibitions.values(); }

    QSet<quint32> idleWatches;

public Q_SLOTS:
    quint32 Inhibit(const QString& program, const QString& reason)
    {
        return Inhibit(program, 0, reason, 0);
    }
    quint32 Inhibit(
        const QString& /*program*/, quint32 /*window*/, const QString& /*reason*/, quint32 flags)
    {
        m_inhibitions[++m_last] = flags;
        return m_last;
    }
    void UnInhibit(quint32 inhibition) { m_inhibitions.remove(inhibition); }
    void Uninhibit(quint32 inhibition) { m_inhibitions.remove(inhibition); }

    quint32 AddIdleWatch(quint64 /*milliseconds*/)
    {
        idleWatches.insert(++m_last);
        if (!m_isUsed)
            QMetaObject::invokeMethod(
                this, [this, watch = m_last] { fire({watch}); }, Qt::QueuedConnection);
        return m_last;
    }
    quint32 AddUserActiveWatch()
    {
        m_returnWatches.insert(++m_last);
        return m_last;
    }
    void RemoveWatch(quint32 watch) { idleWatches.remove(watch); }

private:
    void fire(const QSet<quint32>& watches) const
    {
        for (const quint32 watch : watches) {
            auto signal = QDBusMessage::createSignal(monitorPath, monitor, u"WatchFired"_s);
            signal.setArguments({watch});
            m_connection.send(signal);
        }
    }

    PrivateBus m_bus;
    QDBusConnection m_connection
        = QDBusConnection::connectToBus(QDBusConnection::SessionBus, u"desktop"_s);
    QMap<quint32, quint32> m_inhibitions; // with GNOME's flags, or 0 from other desktops
    QSet<quint32> m_returnWatches;
    quint32 m_last = 0;
    bool m_isUsed = true;
};

} // namespace

class StayAwakeTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    // 4 is GNOME's request not to suspend, during which the user can't suspend the computer either.
    void theComputerStaysAwakeDuringCalls()
    {
        Desktop desktop;
        desktop.start();
        const QList<quint32> present{0};
        const QList<quint32> away{0, 4};
        const QList<quint32> none;
        const ActiveCall call;
        Subscription session = StayAwakeInCallsUseCase{call.service}();
        call.service->leaveMeeting(); // before the desktop has replied
        call.start(Interlocutor{u"2"_s, InterlocutorType::conference});
        for (int absence = 0; absence < 2; ++absence) {
            QTRY_COMPARE(desktop.idleWatches.size(), 1);
            QTRY_COMPARE(desktop.requests(), present);
            desktop.leave();
            QTRY_COMPARE(desktop.requests(), away);
            desktop.comeBack();
        }
        QTRY_COMPARE(desktop.requests(), present);
        call.start(Interlocutor{u"3"_s, InterlocutorType::conference}); // replaces the call
        desktop.leave();
        QTRY_COMPARE(desktop.requests(), away);
        desktop.restartGnome();
        QTRY_COMPARE(desktop.requests(), present);
        desktop.leave();
        QTRY_COMPARE(desktop.requests(), away);
        call.service->leaveMeeting();
        QTRY_COMPARE(desktop.requests(), none);
        QTRY_COMPARE(desktop.idleWatches.size(), 0);

        call.start(Interlocutor{u"2"_s, InterlocutorType::conference});
        QTRY_COMPARE(desktop.requests(), away);
        session = Subscription();
        QTRY_COMPARE(desktop.requests(), none);
        QTRY_COMPARE(desktop.idleWatches.size(), 0);
    }
};

QTEST_GUILESS_MAIN(StayAwakeTest)
#include "stay_awake_test.moc"
