#include "core/platform/files/file_portal.h"

#include "core/log/log.h"
#include "core/platform/desktop/bus_calls.h"
#include "core/platform/desktop/portal_requests.h"

#include <QDBusArgument>
#include <QDBusMetaType>
#include <QDBusObjectPath>
#include <QDBusPendingReply>
#include <QDBusServiceWatcher>
#include <QGuiApplication>
#include <QUrl>
#include <QWindow>

using namespace Qt::StringLiterals;

static const QString portal = u"org.freedesktop.portal.Desktop"_s;

static const QString requestInterface = u"org.freedesktop.portal.Request"_s;

PortalResponse::PortalResponse(const QString& requestPath, Promise<ChosenFile> answer)
    : m_answer(std::move(answer))
{
    QDBusConnection::sessionBus().connect(portal, requestPath, requestInterface, u"Response"_s,
        this, SLOT(finish(uint, QVariantMap)));
}

// `outcome` is useless, because desktops report an error when the user closes the dialog.
void PortalResponse::finish(uint /*outcome*/, const QVariantMap& results)
{
    const QUrl chosen(results[u"uris"_s].toStringList().value(0));
    const auto path = chosen.isLocalFile() ? ChosenFile(chosen.toLocalFile()) : std::nullopt;
    // Queued, because the coroutine that waits for `m_answer` deletes this object.
    QMetaObject::invokeMethod(
        QCoreApplication::instance(), [answer = m_answer, path] { answer.completeOnce(path); },
        Qt::QueuedConnection);
}

bool isFileDialogKeptAbove()
{
    return QGuiApplication::platformName() == u"xcb";
}

// Returns the id of the window for the portal, which keeps the dialog above it.
static QString windowInFront()
{
    const QWindow* window = QGuiApplication::focusWindow();
    return window && isFileDialogKeptAbove() ? u"x11:"_s + QString::number(window->winId(), 16)
                                             : QString();
}

namespace {

// The portal's format for filters: each has a name and several patterns.
struct FilterPattern {
    quint32 kind = 1; // 1: `type` is a MIME type
    QString type;
};
struct PortalFilter {
    QString name;
    QList<FilterPattern> patterns;
};

QDBusArgument& operator<<(QDBusArgument& argument, const FilterPattern& pattern)
{
    argument.beginStructure();
    argument << pattern.kind << pattern.type;
    argument.endStructure();
    return argument;
}

QDBusArgument& operator<<(QDBusArgument& argument, const PortalFilter& filter)
{
    argument.beginStructure();
    argument << filter.name << filter.patterns;
    argument.endStructure();
    return argument;
}

// qDBusRegisterMetaType() needs these functions, but the portal never sends filters.
// NOLINTBEGIN(bugprone-return-const-ref-from-parameter)
const QDBusArgument& operator>>(const QDBusArgument& argument, FilterPattern& /*pattern*/)
{
    return argument;
}

const QDBusArgument& operator>>(const QDBusArgument& argument, PortalFilter& /*filter*/)
{
    return argument;
}
// NOLINTEND(bugprone-return-const-ref-from-parameter)

} // namespace

static QVariant portalFilters(const FileFilter& filter)
{
    qDBusRegisterMetaType<FilterPattern>();
    qDBusRegisterMetaType<QList<FilterPattern>>();
    qDBusRegisterMetaType<PortalFilter>();
    qDBusRegisterMetaType<QList<PortalFilter>>();
    PortalFilter offered{.name = filter.name, .patterns = {}};
    for (const QString& type : filter.types)
        offered.patterns.append({.type = type});
    return QVariant::fromValue(QList{offered});
}

Task<std::expected<ChosenFile, NoFileDialog>> chooseFileOnDesktop(
    QString title, FileFilter filter, Promise<ChosenFile> answer)
{
    const QString token = newPortalToken();
    const PortalResponse listener(portalRequestPath(token), answer);
    QDBusServiceWatcher watcher(
        portal, QDBusConnection::sessionBus(), QDBusServiceWatcher::WatchForUnregistration);
    QObject::connect(
        &watcher, &QDBusServiceWatcher::serviceUnregistered, &watcher,
        [answer] { answer.completeOnce(std::nullopt); }, Qt::QueuedConnection);

    auto call = QDBusMessage::createMethodCall(portal, u"/org/freedesktop/portal/desktop"_s,
        u"org.freedesktop.portal.FileChooser"_s, u"OpenFile"_s);
    QVariantMap options{{u"handle_token"_s, token}};
    if (!filter.types.isEmpty())
        options.insert(u"filters"_s, portalFilters(filter));
    call.setArguments({windowInFront(), title, options});
    const QDBusPendingReply<QDBusObjectPath> asked = co_await answerTo(call);
    if (asked.isError()) {
        logInfo(u"The desktop has no dialog for files: "_s + asked.error().message());
        co_return std::unexpected(NoFileDialog());
    }
    const ChosenFile chosen = co_await answer;
    if (!chosen) // the dialog may still be open
        QDBusConnection::sessionBus().asyncCall(QDBusMessage::createMethodCall(
            portal, portalRequestPath(token), requestInterface, u"Close"_s));
    co_return chosen;
}
