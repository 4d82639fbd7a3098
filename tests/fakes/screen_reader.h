#pragma once

#include <QDBusArgument>
#include <QDBusConnection>
#include <QDBusMessage>
#include <QDBusMetaType>
#include <QDBusObjectPath>
#include <QDBusVariant>
#include <QDBusVirtualObject>
#include <QTest>

// A part of a program's window, on the accessibility bus.
struct AccessibleObject {
    QString program;
    QDBusObjectPath path;
};

inline QDBusArgument& operator<<(QDBusArgument& argument, const AccessibleObject& object)
{
    argument.beginStructure();
    argument << object.program << object.path;
    argument.endStructure();
    return argument;
}

inline const QDBusArgument& operator>>(const QDBusArgument& argument, AccessibleObject& object)
{
    argument.beginStructure();
    argument >> object.program >> object.path;
    argument.endStructure();
    return argument;
}

// Finds and presses buttons in a program that the test starts. The test needs a PrivateBus, which
// is also used as accessibility bus, and the program needs a display.
class ScreenReader : public QDBusVirtualObject {
public:
    ScreenReader()
    {
        qDBusRegisterMetaType<AccessibleObject>();
        qDBusRegisterMetaType<QList<AccessibleObject>>();
        if (!m_bus.registerVirtualObject(QStringLiteral("/"), this, QDBusConnection::SubPath)
            || !m_bus.registerService(QStringLiteral("org.a11y.Bus"))
            || !m_bus.registerService(QStringLiteral("org.a11y.atspi.Registry")))
            qFatal("The test's screen reader doesn't start");
    }

    bool shows(const QString& name)
    {
        return waitUntil([&] { return find(root(), name).has_value(); });
    }

    void press(const QString& name)
    {
        QVERIFY2(shows(name), qPrintable(name));
        ask(*find(root(), name), "Action", "DoAction", {0});
    }

    QString introspect(const QString&) const override { return {}; }

    bool handleMessage(const QDBusMessage& call, const QDBusConnection& bus) override
    {
        if (call.member() == QLatin1String("Get")) // whether screen readers are in use
            return bus.send(call.createReply(QVariant::fromValue(QDBusVariant(true))));
        if (call.member() == QLatin1String("GetAddress"))
            return bus.send(call.createReply(qEnvironmentVariable("DBUS_SESSION_BUS_ADDRESS")));
        if (call.member() != QLatin1String("Embed")) // registers a program
            return false;
        m_program = call.service();
        return bus.send(call.createReply(QVariant::fromValue(root())));
    }

private:
    AccessibleObject root() const
    {
        return {m_program, QDBusObjectPath(QStringLiteral("/org/a11y/atspi/accessible/root"))};
    }

    QVariant ask(const AccessibleObject& object, const char* interface, const char* method,
        const QVariantList& arguments = {}) const
    {
        auto call = QDBusMessage::createMethodCall(object.program, object.path.path(),
            QStringLiteral("org.a11y.atspi.") + QLatin1String(interface), QLatin1String(method));
        call.setArguments(arguments);
        return m_bus.call(call, QDBus::Block, maxWait).arguments().value(0);
    }

    QString nameOf(const AccessibleObject& object) const
    {
        auto call = QDBusMessage::createMethodCall(object.program, object.path.path(),
            QStringLiteral("org.freedesktop.DBus.Properties"), QStringLiteral("Get"));
        call.setArguments({QStringLiteral("org.a11y.atspi.Accessible"), QStringLiteral("Name")});
        const QVariant answer = m_bus.call(call, QDBus::Block, maxWait).arguments().value(0);
        return answer.value<QDBusVariant>().variant().toString();
    }

    bool isShown(const AccessibleObject& object) const
    {
        static constexpr quint32 showing = 1 << 25;
        const auto states = qdbus_cast<QList<quint32>>(ask(object, "Accessible", "GetState"));
        return !states.isEmpty() && (states[0] & showing);
    }

    std::optional<AccessibleObject> find(const AccessibleObject& parent, const QString& name) const
    {
        if (parent.program.isEmpty())
            return {};
        const auto children
            = qdbus_cast<QList<AccessibleObject>>(ask(parent, "Accessible", "GetChildren"));
        for (const AccessibleObject& child : children) {
            if (!isShown(child))
                continue;
            if (nameOf(child) == name)
                return child;
            if (auto found = find(child, name))
                return found;
        }
        return {};
    }

    static constexpr int maxWait = 1000; // ms; the program may be waiting for the test, too

    QDBusConnection m_bus = QDBusConnection::connectToBus(
        QDBusConnection::SessionBus, QStringLiteral("screen reader"));
    QString m_program;
};
