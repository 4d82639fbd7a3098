#include "app/shell/tray_cubit.h"

#include "core/di/service_container.h"

#include <QDBusConnectionInterface>
#include <QDBusPendingReply>
#include <QGuiApplication>

using namespace Qt::StringLiterals;

static const QString trayService = u"org.kde.StatusNotifierWatcher"_s;

TrayCubit::TrayCubit(QObject* parent)
    : StateHolder(false, parent)
    , m_showWindow(services().build<ShowWindowUseCase>())
    , m_closeWindow(services().build<CloseWindowUseCase>())
{
}

void TrayCubit::start()
{
    const QDBusConnection bus = QDBusConnection::sessionBus();
    if (!bus.isConnected())
        return;
    m_trays.setConnection(bus);
    m_trays.addWatchedService(trayService);
    connect(&m_trays, &QDBusServiceWatcher::serviceOwnerChanged, this,
        [this](const QString&, const QString&, const QString& owner) {
            emitIfOpen(!owner.isEmpty());
        });

    const auto present = bus.interface()->asyncCall(u"NameHasOwner"_s, trayService);
    const auto* answer = new QDBusPendingCallWatcher(present, this);
    connect(
        answer, &QDBusPendingCallWatcher::finished, this, [this](QDBusPendingCallWatcher* call) {
            emitIfOpen(QDBusPendingReply<bool>(*call).value());
            call->deleteLater();
        });
}

void TrayCubit::keepRunningWithoutWindow(bool isIconShown)
{
    QGuiApplication::setQuitOnLastWindowClosed(!isIconShown);
}
