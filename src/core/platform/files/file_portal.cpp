#include "core/platform/files/file_portal.h"

#include "core/log/log.h"
#include "core/platform/desktop/bus_calls.h"
#include "core/platform/desktop/portal_requests.h"

#include <QDBusObjectPath>
#include <QDBusPendingReply>
#include <QDBusServiceWatcher>
#include <QGuiApplication>
#include <QUrl>
#include <QWindow>

using namespace Qt::StringLiterals;

static const QString portal = u"org.freedesktop.portal.Desktop"_s;

PortalAnswer::PortalAnswer(const QString& place)
{
    QDBusConnection::sessionBus().connect(portal, place, u"org.freedesktop.portal.Request"_s,
        u"Response"_s, this, SLOT(finish(uint, QVariantMap)));
}

// Desktops call a dialog that was closed a failed one, so that the outcome tells nothing.
void PortalAnswer::finish(uint /*outcome*/, const QVariantMap& results)
{
    const QUrl chosen(results[u"uris"_s].toStringList().value(0));
    const auto path = chosen.isLocalFile() ? ChosenFile(chosen.toLocalFile()) : std::nullopt;
    // Queued, for whoever waits ends this object.
    QMetaObject::invokeMethod(
        QCoreApplication::instance(), [file = file, path] { file.completeOnce(path); },
        Qt::QueuedConnection);
}

// The desktop keeps its dialog above this window.
static QString windowInFront()
{
    const QWindow* window = QGuiApplication::focusWindow();
    const bool isNamed = window && QGuiApplication::platformName() == u"xcb";
    return isNamed ? u"x11:"_s + QString::number(window->winId(), 16) : QString();
}

Task<std::expected<ChosenFile, NoFileDialog>> chooseFileOnDesktop(QString title)
{
    const QString token = newPortalName();
    const PortalAnswer answer(portalRequestPath(token));
    QDBusServiceWatcher watcher(
        portal, QDBusConnection::sessionBus(), QDBusServiceWatcher::WatchForUnregistration);
    QObject::connect(
        &watcher, &QDBusServiceWatcher::serviceUnregistered, &watcher,
        [file = answer.file] { file.completeOnce(std::nullopt); }, Qt::QueuedConnection);

    auto call = QDBusMessage::createMethodCall(portal, u"/org/freedesktop/portal/desktop"_s,
        u"org.freedesktop.portal.FileChooser"_s, u"OpenFile"_s);
    call.setArguments({windowInFront(), title, QVariantMap{{u"handle_token"_s, token}}});
    const QDBusPendingReply<QDBusObjectPath> asked = co_await answerTo(call);
    if (asked.isError()) {
        logInfo(u"The desktop has no dialog for files: "_s + asked.error().message());
        co_return std::unexpected(NoFileDialog());
    }
    co_return co_await answer.file;
}
