#include "core/platform/desktop/app_badge_service.h"

#include <QDBusConnection>
#include <QDBusMessage>
#include <QGuiApplication>

using namespace Qt::StringLiterals;

void AppBadgeService::setBadge(int count)
{
    if (count == 0 && !m_taskbars)
        return;
    m_count = count;
    if (!m_taskbars) {
        m_taskbars = std::make_unique<QDBusServiceWatcher>(u"com.canonical.Unity"_s,
            QDBusConnection::sessionBus(), QDBusServiceWatcher::WatchForRegistration);
        connect(m_taskbars.get(), &QDBusServiceWatcher::serviceRegistered, this,
            &AppBadgeService::show);
    }
    show();
}

void AppBadgeService::show() const
{
    auto update = QDBusMessage::createSignal(u"/com/canonical/unity/launcherentry/orvo"_s,
        u"com.canonical.Unity.LauncherEntry"_s, u"Update"_s);
    const QVariantMap badge{{u"count"_s, qlonglong(m_count)}, {u"count-visible"_s, m_count > 0}};
    update.setArguments(
        {u"application://%1.desktop"_s.arg(QGuiApplication::desktopFileName()), badge});
    QDBusConnection::sessionBus().send(update);
}
