#include "core/platform/desktop/toast_notification_service.h"

#include "core/log/log.h"
#include "core/platform/desktop/bus_calls.h"

#include <QDBusArgument>
#include <QDBusConnection>
#include <QDBusMetaType>
#include <QDBusPendingReply>
#include <QGuiApplication>
#include <QRegularExpression>

using namespace Qt::StringLiterals;

static const QString server = u"org.freedesktop.Notifications"_s;
static const QString serverPath = u"/org/freedesktop/Notifications"_s;
static const QString clickAction = u"default"_s;
static const QString shownKey = u"shown_toasts"_s;

// The stored ids of the toasts that are on the desktop. They are only valid for this notification
// server on this D-Bus bus: another server may use the same ids for toasts of other programs.
struct StoredToasts {
    QString bus;
    QString server;
    QSet<quint32> toasts;

    static StoredToasts from(const QVariant& stored)
    {
        const QVariantMap values = stored.toMap();
        StoredToasts result{values[u"bus"_s].toString(), values[u"server"_s].toString(), {}};
        for (const QVariant& toast : values[u"toasts"_s].toList())
            result.toasts.insert(toast.toUInt());
        return result;
    }

    QVariant toVariant() const
    {
        QVariantList numbers;
        for (const quint32 toast : toasts)
            numbers.append(toast);
        return QVariantMap{{u"bus"_s, bus}, {u"server"_s, server}, {u"toasts"_s, numbers}};
    }
};

// A picture in the format of the notification server.
struct ToastPicture {
    QImage image; // of QImage::Format_RGBA8888
};

static QDBusArgument& operator<<(QDBusArgument& argument, const ToastPicture& picture)
{
    const QImage& image = picture.image;
    const QByteArray pixels(reinterpret_cast<const char*>(image.constBits()), image.sizeInBytes());
    argument.beginStructure();
    argument << image.width() << image.height() << int(image.bytesPerLine()) << true << 8 << 4
             << pixels;
    argument.endStructure();
    return argument;
}

// qDBusRegisterMetaType() needs this, but the server never sends pictures.
static void operator>>(const QDBusArgument& /*argument*/, ToastPicture& /*picture*/) { }

// Escapes the characters that have a meaning in the markup of notifications.
static QString escaped(QString text)
{
    return text.replace(u'&', u"&amp;"_s).replace(u'<', u"&lt;"_s).replace(u'>', u"&gt;"_s);
}

// Some desktops turn URLs into links, and a click on them wouldn't open the chat. An invisible
// character before each URL prevents that.
static QString withoutLinks(QString text)
{
    static const QRegularExpression beginning(
        u"(^|[\\s`(\\[{'\"<\u00ab\u201c\u2018])(?=[a-z]{2,6}://|www|[a-z0-9.-]{1,250}\\.[a-z]{2,4}/)"_s,
        QRegularExpression::CaseInsensitiveOption);
    return text.replace(beginning, u"\\1\u2060"_s);
}

static QDBusMessage callTo(
    const QString& method, const QVariantList& arguments = {}, const QString& receiver = server)
{
    auto call = QDBusMessage::createMethodCall(receiver, serverPath, server, method);
    call.setArguments(arguments);
    return call;
}

// Calls a method of the bus itself.
static Task<QString> askBus(QString method, QVariantList arguments = {})
{
    const QString bus = u"org.freedesktop.DBus"_s;
    auto call = QDBusMessage::createMethodCall(bus, u"/org/freedesktop/DBus"_s, bus, method);
    call.setArguments(arguments);
    const QDBusPendingReply<QString> answer = co_await answerTo(call);
    co_return answer.isError() ? QString() : answer.value();
}

ToastNotificationService::ToastNotificationService(std::shared_ptr<PreferencesStore> preferences)
    : m_preferences(std::move(preferences))
{
}

void ToastNotificationService::start()
{
    if (m_servers)
        return;
    qDBusRegisterMetaType<ToastPicture>();
    QDBusConnection bus = QDBusConnection::sessionBus();
    m_servers = std::make_unique<QDBusServiceWatcher>(
        server, bus, QDBusServiceWatcher::WatchForUnregistration);
    connect(m_servers.get(), &QDBusServiceWatcher::serviceUnregistered, this,
        &ToastNotificationService::forgetServer);
    const auto follow = [&](const QString& signal, const char* slot) {
        bus.connect(server, serverPath, server, signal, this, slot);
    };
    follow(u"ActionInvoked"_s, SLOT(handleClick(quint32, QString)));
    follow(u"NotificationClosed"_s, SLOT(handleClosing(quint32, quint32)));
    follow(u"ActivationToken"_s, SLOT(storeActivationToken(quint32, QString)));
}

// Called when the notification server has ended. The next server may use the same ids again.
void ToastNotificationService::forgetServer()
{
    m_capabilities.reset();
    for (const quint32 toast : std::exchange(m_shown, {}))
        m_closings.publish(toast);
    storeSoon();
}

void ToastNotificationService::logFailure(const QDBusMessage& answer)
{
    if (!std::exchange(m_isFailureLogged, true))
        logWarning(u"The desktop shows no notifications: "_s + answer.errorMessage());
}

Task<> ToastNotificationService::askCapabilities()
{
    const Promise<std::optional<QStringList>> asked = m_capabilities.emplace();
    const QDBusPendingReply<QStringList> answer = co_await answerTo(callTo(u"GetCapabilities"_s));
    if (answer.isError()) {
        logFailure(answer.reply());
        if (m_capabilities == asked)
            m_capabilities.reset(); // the next toast requests them again
        asked.completeOnce(std::nullopt);
    } else {
        m_bus = co_await askBus(u"GetId"_s);
        useServer(co_await askBus(u"GetNameOwner"_s, {server}));
        asked.completeOnce(answer.value());
    }
}

Task<std::optional<QStringList>> ToastNotificationService::capabilities()
{
    if (!m_capabilities)
        std::ignore = askCapabilities();
    co_return co_await Promise(*m_capabilities);
}

Task<std::optional<quint32>> ToastNotificationService::show(Toast toast)
{
    start();
    const std::optional<QStringList> abilities = co_await capabilities();
    if (!abilities)
        co_return std::nullopt;

    QVariantMap hints{
        {u"desktop-entry"_s, QGuiApplication::desktopFileName()}, {u"suppress-sound"_s, true}};
    if (toast.staysOpen) {
        static constexpr uchar critical = 2; // desktops hide other toasts after a few seconds
        hints.insert(u"urgency"_s, QVariant::fromValue(critical));
    }
    if (!toast.picture.isNull()) {
        const ToastPicture picture{toast.picture.convertToFormat(QImage::Format_RGBA8888)};
        hints.insert(u"image-data"_s, QVariant::fromValue(picture));
    }
    const bool isMarkup = abilities->contains(u"body-markup"_s);
    const QString text = withoutLinks(toast.text);
    const QStringList actions{clickAction, toast.clickLabel};
    const QDBusPendingReply<quint32> answer = co_await answerTo(callTo(u"Notify"_s,
        {u"Orvo"_s, 0U, u"orvo"_s, toast.title, isMarkup ? escaped(text) : text, actions, hints,
            -1}));
    if (answer.isError()) {
        logFailure(answer.reply());
        co_return std::nullopt;
    }
    m_shown.insert(answer.value());
    storeSoon();
    co_return answer.value();
}

void ToastNotificationService::useServer(const QString& name)
{
    if (std::exchange(m_server, name) == name)
        return;
    const auto former = StoredToasts::from(m_preferences->value(shownKey));
    if (former.bus == m_bus && former.server == name)
        m_shown += former.toasts; // keeps them stored, so that they can still be removed
}

// Combines several changes into one write.
void ToastNotificationService::storeSoon()
{
    if (std::exchange(m_isStoredSoon, true))
        return;
    const auto store = [this] {
        m_isStoredSoon = false;
        std::ignore = storeShown();
    };
    QMetaObject::invokeMethod(this, store, Qt::QueuedConnection);
}

// Gives up after the first failure, for example on a full disk, so that it is logged only once.
Task<> ToastNotificationService::storeShown()
{
    if (!m_isStorable || m_bus.isEmpty())
        co_return;
    const StoredToasts shown{m_bus, m_server, m_shown};
    const bool isStored = m_shown.isEmpty()
        ? co_await m_preferences->remove(shownKey)
        : co_await m_preferences->write(shownKey, shown.toVariant());
    if (!isStored)
        m_isStorable = false;
}

Task<> ToastNotificationService::removeStaleToasts()
{
    const QVariant stored = m_preferences->value(shownKey);
    if (!stored.isValid())
        co_return; // avoids a D-Bus call in most starts of the program
    std::ignore = m_preferences->remove(shownKey);
    const auto left = StoredToasts::from(stored);
    if (co_await askBus(u"GetId"_s) != left.bus)
        co_return;
    for (const quint32 toast : left.toasts) {
        QDBusConnection::sessionBus().asyncCall(
            callTo(u"CloseNotification"_s, {toast}, left.server));
    }
}

void ToastNotificationService::remove(quint32 toast)
{
    if (!m_shown.remove(toast))
        return;
    QDBusConnection::sessionBus().asyncCall(callTo(u"CloseNotification"_s, {toast}));
    storeSoon();
}

void ToastNotificationService::handleClick(quint32 toast, const QString& action)
{
    if (action == clickAction && m_shown.contains(toast))
        m_activations.publish(toast);
}

void ToastNotificationService::handleClosing(quint32 toast, quint32 /*reason*/)
{
    if (!m_shown.remove(toast))
        return;
    m_closings.publish(toast);
    storeSoon();
}

// Some desktops need this token to bring the window to the front.
void ToastNotificationService::storeActivationToken(quint32 toast, const QString& token)
{
    if (m_shown.contains(toast))
        qputenv("XDG_ACTIVATION_TOKEN", token.toUtf8());
}
