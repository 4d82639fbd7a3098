#include "core/platform/register_platform.h"

#include "core/async/clock.h"
#include "core/log/log.h"
#include "core/platform/desktop/app_badge_service.h"
#include "core/platform/desktop/app_lifecycle_holder.h"
#include "core/platform/desktop/deep_link_holder.h"
#include "core/platform/desktop/desktop_window_service.h"
#include "core/platform/desktop/external_url_opener.h"
#include "core/platform/desktop/sound_player.h"
#include "core/platform/desktop/toast_notification_service.h"
#include "core/platform/device_info_source.h"
#include "core/platform/files/known_folders.h"
#include "core/platform/files/private_files.h"
#include "core/platform/network_reachability_checker.h"
#include "core/platform/package_information.h"
#include "core/platform/push_messaging.h"
#include "core/platform/stores/file_preferences_store.h"
#include "core/platform/stores/system_key_store.h"
#include "core/platform/system_network.h"

#include <QCoreApplication>
#include <QDesktopServices>
#include <QDir>
#include <QElapsedTimer>
#include <QGuiApplication>
#include <QStandardPaths>
#include <QStyleHints>
#include <QSysInfo>

using namespace Qt::StringLiterals;

namespace {

class DesktopUrlOpener : public ExternalUrlOpener {
public:
    bool openExternalUrl(const QUrl& url) override
    {
        static const QStringList schemes{
            u"https"_s, u"http"_s, u"ftp"_s, u"ftps"_s, u"sftp"_s, u"mailto"_s};
        const int doubleClick = QGuiApplication::styleHints()->mouseDoubleClickInterval();
        if (url == m_last && !m_sinceLast.hasExpired(doubleClick))
            return true; // a double click opens a page once
        const LogPause pause; // Qt would log the whole URL if there is no browser
        const bool isOpened = schemes.contains(url.scheme()) && QDesktopServices::openUrl(url);
        m_last = isOpened ? url : QUrl();
        m_sinceLast.start();
        return isOpened;
    }

private:
    QUrl m_last;
    QElapsedTimer m_sinceLast;
};

// Used until there is a service for push messages.
class NoPushMessaging : public PushMessaging {
public:
    Task<std::optional<QString>> token() override { co_return std::nullopt; }
    Task<bool> deleteToken() override { co_return false; }
};

QString sharedFolder(QStandardPaths::StandardLocation location)
{
    const QString path = QStandardPaths::writableLocation(location);
    QDir().mkpath(path);
    return path;
}

QString ownFolder(QStandardPaths::StandardLocation location)
{
    const QString path = QStandardPaths::writableLocation(location);
    makePrivateFolder(path);
    return path;
}

std::shared_ptr<KnownFolders> knownFolders(ServiceContainer&)
{
    return std::make_shared<KnownFolders>(KnownFolders{
        .downloads = sharedFolder(QStandardPaths::DownloadLocation),
        .temporary = sharedFolder(QStandardPaths::TempLocation),
        .support = ownFolder(QStandardPaths::AppDataLocation),
        .cache = ownFolder(QStandardPaths::CacheLocation),
    });
}

std::shared_ptr<DeviceInfoSource> deviceInformation(ServiceContainer&)
{
    const QStringList version = QSysInfo::kernelVersion().split(u'.');
    return std::make_shared<DeviceInfoSource>(DeviceInfoSource{
        .machineId = QString::fromLatin1(QSysInfo::machineUniqueId()),
        .systemName = u"Linux"_s,
        .majorVersion = version.value(0).toInt(),
        .minorVersion = version.value(1).toInt(),
    });
}

std::shared_ptr<PackageInformation> packageInformation(ServiceContainer&)
{
    return std::make_shared<PackageInformation>(PackageInformation{
        .appName = u"Orvo"_s,
        .packageName = QCoreApplication::applicationName(),
        .version = QStringLiteral(ORVO_VERSION),
        .buildNumber = QStringLiteral(ORVO_BUILD_NUMBER),
    });
}

std::shared_ptr<PreferencesStore> preferences(ServiceContainer&)
{
    return std::make_shared<FilePreferencesStore>(
        ownFolder(QStandardPaths::AppConfigLocation) + u"/preferences.json"_s);
}

} // namespace

void registerPlatform(RegistrationHelper& helper)
{
    helper.registerLazySingleton<Clock, SystemClock>();
    helper.registerLazySingleton<AppBadgeService>();
    helper.registerLazySingleton<AppLifecycleHolder>();
    helper.registerLazySingleton<DeepLinkHolder>();
    helper.registerLazySingleton<DesktopWindowService>();
    helper.registerLazySingleton<SoundPlayer>();
    helper.registerLazySingleton<ToastNotificationService>();
    helper.registerLazySingleton<SecureKeyStore, SystemKeyStore>();
    helper.registerLazySingleton<NetworkReachabilityChecker, SystemNetwork>();
    helper.registerLazySingleton<ExternalUrlOpener, DesktopUrlOpener>();
    helper.registerLazySingleton<PushMessaging, NoPushMessaging>();
    helper.registerLazySingleton<PreferencesStore>(preferences);
    helper.registerLazySingleton<PackageInformation>(packageInformation);
    helper.registerLazySingleton<DeviceInfoSource>(deviceInformation);
    helper.registerLazySingleton<KnownFolders>(knownFolders);
}
