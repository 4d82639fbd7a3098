#pragma once

#include <QDBusArgument>
#include <QDBusConnection>
#include <QDBusMessage>
#include <QDBusMetaType>
#include <QDBusObjectPath>
#include <QDBusUnixFileDescriptor>
#include <QDBusVirtualObject>

#include <sys/socket.h>
#include <sys/un.h>
#include <unistd.h>

// A desktop portal that shares one window: `node` of the PipeWire server in XDG_RUNTIME_DIR.
class ScreenPortal : public QDBusVirtualObject {
public:
    struct Stream {
        quint32 node = 0;
        QVariantMap properties = {};
    };

    explicit ScreenPortal(quint32 node)
        : m_bus(QDBusConnection::connectToBus(
              qEnvironmentVariable("DBUS_SESSION_BUS_ADDRESS"), QStringLiteral("desktop")))
        , m_node(node)
    {
        qDBusRegisterMetaType<Stream>();
        qDBusRegisterMetaType<QList<Stream>>();
        m_bus.registerVirtualObject(
            QStringLiteral("/org/freedesktop/portal/desktop"), this, QDBusConnection::SubPath);
        m_bus.registerService(QStringLiteral("org.freedesktop.portal.Desktop"));
    }
    ~ScreenPortal() override
    {
        m_bus.unregisterObject(QStringLiteral("/org/freedesktop/portal/desktop"));
        QDBusConnection::disconnectFromBus(QStringLiteral("desktop"));
    }
    Q_DISABLE_COPY_MOVE(ScreenPortal)

    bool showsWindow = true; // false: a screen
    uint refusal = 0; // response code: 1 if the user cancels, 2 for other errors
    bool answers = true; // false: the user leaves the dialog open
    bool isAsking = false; // the dialog was left open
    QVariantMap sourceOptions; // the options of SelectSources
    int closed = 0; // number of closed sessions and requests

    void endSession()
    {
        m_bus.send(QDBusMessage::createSignal(
            m_session, QStringLiteral("org.freedesktop.portal.Session"), QStringLiteral("Closed")));
    }

    QString introspect(const QString&) const override { return {}; }

    bool handleMessage(const QDBusMessage& call, const QDBusConnection& bus) override
    {
        const QString method = call.member();
        if (method == QStringLiteral("Close")) {
            ++closed;
            return bus.send(call.createReply());
        }
        if (method == QStringLiteral("OpenPipeWireRemote")) {
            return bus.send(call.createReply(
                QVariant::fromValue(QDBusUnixFileDescriptor(connectToPipeWire()))));
        }
        const auto options = qdbus_cast<QVariantMap>(call.arguments().constLast());
        const QString client = call.service().mid(1).replace(u'.', u'_');
        const auto object = [&](const char* kind, const char* token) {
            return QStringLiteral("/org/freedesktop/portal/desktop/%1/%2/%3")
                .arg(QLatin1StringView(kind), client, options[QLatin1StringView(token)].toString());
        };
        QVariantMap results;
        if (method == QStringLiteral("CreateSession")) {
            m_session = object("session", "session_handle_token");
            results[QStringLiteral("session_handle")] = m_session;
        } else if (method == QStringLiteral("SelectSources")) {
            sourceOptions = options;
        } else {
            results[QStringLiteral("streams")] = QVariant::fromValue(
                QList{Stream{m_node, {{QStringLiteral("source_type"), showsWindow ? 2U : 1U}}}});
        }
        const QString request = object("request", "handle_token");
        bus.send(call.createReply(QVariant::fromValue(QDBusObjectPath(request))));
        const bool isStart = method == QStringLiteral("Start");
        if (isStart && !answers)
            return isAsking = true;
        auto answer = QDBusMessage::createTargetedSignal(call.service(), request,
            QStringLiteral("org.freedesktop.portal.Request"), QStringLiteral("Response"));
        answer.setArguments({isStart ? refusal : 0U, results});
        return bus.send(answer);
    }

private:
    static int connectToPipeWire()
    {
        const int connection = socket(AF_UNIX, SOCK_STREAM | SOCK_CLOEXEC, 0);
        sockaddr_un address{.sun_family = AF_UNIX, .sun_path = {}};
        const QByteArray path = qgetenv("XDG_RUNTIME_DIR") + "/pipewire-0";
        qstrncpy(address.sun_path, path.constData(), sizeof address.sun_path);
        if (::connect(connection, reinterpret_cast<sockaddr*>(&address), sizeof address) != 0)
            qWarning("There is no PipeWire server");
        return connection;
    }

    QDBusConnection m_bus;
    quint32 m_node;
    QString m_session;
};

inline QDBusArgument& operator<<(QDBusArgument& argument, const ScreenPortal::Stream& stream)
{
    argument.beginStructure();
    argument << stream.node << stream.properties;
    argument.endStructure();
    return argument;
}

inline const QDBusArgument& operator>>(const QDBusArgument& argument, ScreenPortal::Stream& stream)
{
    argument.beginStructure();
    argument >> stream.node >> stream.properties;
    argument.endStructure();
    return argument;
}
