#include "app/shell/tray/tray_cubit.h"

#include "core/di/service_container.h"

#include <QDBusConnection>
#include <QDBusMessage>
#include <QDBusPendingReply>
#include <QGuiApplication>

using namespace Qt::StringLiterals;

static const QString trayService = u"org.kde.StatusNotifierWatcher"_s;
static const QString trayPath = u"/StatusNotifierWatcher"_s;

TrayCubit::TrayCubit(QObject* parent)
    : StateHolder(false, parent)
    , m_window(services().resolve<DesktopWindowService>())
{
}

void TrayCubit::start()
{
    QDBusConnection bus = QDBusConnection::sessionBus();
    if (!bus.isConnected())
        return;
    m_trayWatcher.setConnection(bus);
    m_trayWatcher.addWatchedService(trayService);
    connect(&m_trayWatcher, &QDBusServiceWatcher::serviceOwnerChanged, this, &TrayCubit::checkTray);
    bus.connect(trayService, trayPath, trayService, u"StatusNotifierHostRegistered"_s, this,
        SLOT(checkTray()));
    checkTray();
}

// Asks the D-Bus service whether a tray shows its icons. The service may run without a tray.
void TrayCubit::checkTray()
{
    auto request = QDBusMessage::createMethodCall(
        trayService, trayPath, u"org.freedesktop.DBus.Properties"_s, u"Get"_s);
    request.setArguments({trayService, u"IsStatusNotifierHostRegistered"_s});
    request.setAutoStartService(false);
    const auto* reply
        = new QDBusPendingCallWatcher(QDBusConnection::sessionBus().asyncCall(request), this);
    connect(reply, &QDBusPendingCallWatcher::finished, this, [this](QDBusPendingCallWatcher* call) {
        emit(QDBusPendingReply<QDBusVariant>(*call).value().variant().toBool());
        call->deleteLater();
    });
}

void TrayCubit::keepRunningWithoutWindow(bool isIconShown)
{
    QGuiApplication::setQuitOnLastWindowClosed(!isIconShown);
}
