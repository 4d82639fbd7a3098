#include "core/platform/desktop/user_absence.h"

#include "core/log/log.h"
#include "core/platform/desktop/bus_calls.h"

#include <QDBusPendingReply>

using namespace Qt::StringLiterals;

static const QString idleMonitor = u"org.gnome.Mutter.IdleMonitor"_s;
static const QString idleMonitorPath = u"/org/gnome/Mutter/IdleMonitor/Core"_s;

static QDBusMessage idleMonitorCall(const QString& method, const QVariantList& arguments = {})
{
    auto call = QDBusMessage::createMethodCall(idleMonitor, idleMonitorPath, idleMonitor, method);
    call.setArguments(arguments);
    return call;
}

Subscription whileUserIsAway(std::function<Subscription()> begin)
{
    const auto absence = std::make_shared<UserAbsence>(std::move(begin));
    std::ignore = absence->watch();
    return Subscription(absence);
}

UserAbsence::UserAbsence(std::function<Subscription()> begin)
    : m_begin(std::move(begin))
    , m_monitors(
          idleMonitor, QDBusConnection::sessionBus(), QDBusServiceWatcher::WatchForRegistration)
{
    QDBusConnection::sessionBus().connect(idleMonitor, idleMonitorPath, idleMonitor,
        u"WatchFired"_s, this, SLOT(handleWatch(quint32)));
    // GNOME forgets all watches when it restarts.
    connect(&m_monitors, &QDBusServiceWatcher::serviceRegistered, this, [this] {
        m_absence = Subscription();
        std::ignore = watch();
    });
}

UserAbsence::~UserAbsence()
{
    if (m_idleWatch != 0)
        QDBusConnection::sessionBus().send(idleMonitorCall(u"RemoveWatch"_s, {m_idleWatch}));
}

Task<> UserAbsence::watch()
{
    const qulonglong halfMinute = 30'000; // phones can be set to suspend after a minute
    const QDBusPendingReply<quint32> answer
        = co_await answerTo(idleMonitorCall(u"AddIdleWatch"_s, {halfMinute}));
    if (answer.isError())
        logInfo(u"The desktop doesn't tell when the user is away: "_s + answer.error().message());
    else
        m_idleWatch = answer.value();
}

// The idle watch fires at each absence, but a watch for the user's return fires only once.
void UserAbsence::handleWatch(quint32 watch)
{
    if (watch != m_idleWatch) {
        m_absence = Subscription();
        return;
    }
    QDBusConnection::sessionBus().send(idleMonitorCall(u"AddUserActiveWatch"_s));
    m_absence = m_begin();
}
