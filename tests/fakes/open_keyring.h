#pragma once

#include "fakes/private_bus.h"

#include <QDBusArgument>
#include <QDBusConnection>
#include <QDBusMessage>
#include <QDBusMetaType>
#include <QDBusObjectPath>
#include <QDBusVirtualObject>
#include <QMap>

struct KeyringSecret {
    QDBusObjectPath session;
    QByteArray parameters;
    QByteArray value;
    QString type;
};
using KeyringSecrets = QMap<QDBusObjectPath, KeyringSecret>;

inline QDBusArgument& operator<<(QDBusArgument& argument, const KeyringSecret& secret)
{
    argument.beginStructure();
    argument << secret.session << secret.parameters << secret.value << secret.type;
    argument.endStructure();
    return argument;
}

inline const QDBusArgument& operator>>(const QDBusArgument& argument, KeyringSecret& secret)
{
    argument.beginStructure();
    argument >> secret.session >> secret.parameters >> secret.value >> secret.type;
    argument.endStructure();
    return argument;
}

// An unlocked keyring on a private bus, for programs that the test starts. It only replies while
// the test's event loop is running. Secrets are kept until the test ends.
class OpenKeyring : public QDBusVirtualObject {
public:
    OpenKeyring()
    {
        qDBusRegisterMetaType<KeyringSecret>();
        qDBusRegisterMetaType<KeyringSecrets>();
        auto bus = QDBusConnection::sessionBus();
        bus.registerVirtualObject(QStringLiteral("/"), this, QDBusConnection::SubPath);
        if (!bus.registerService(QStringLiteral("org.freedesktop.secrets")))
            qFatal("The test's keyring doesn't start");
    }

    QMap<QString, QByteArray> secrets;

    QString introspect(const QString&) const override { return {}; }

    bool handleMessage(const QDBusMessage& call, const QDBusConnection& bus) override
    {
        const QString method = call.member();
        const QVariantList arguments = call.arguments();
        const QVariant noPrompt = QVariant::fromValue(QDBusObjectPath(QStringLiteral("/")));
        const QVariant none = QVariant::fromValue(QList<QDBusObjectPath>());
        if (method == QLatin1String("OpenSession")) {
            if (arguments.constFirst() != QLatin1String("plain"))
                return bus.send(
                    call.createErrorReply(QDBusError::NotSupported, QStringLiteral("only plain")));
            return bus.send(call.createReply(
                {QVariant::fromValue(QDBusVariant(QString())), QVariant::fromValue(session)}));
        }
        if (method == QLatin1String("ReadAlias"))
            return bus.send(call.createReply(QVariant::fromValue(QDBusObjectPath(collection))));
        if (method == QLatin1String("Get")) // whether the keyring is locked
            return bus.send(call.createReply(QVariant::fromValue(QDBusVariant(false))));
        if (method == QLatin1String("SearchItems")) {
            QList<QDBusObjectPath> found;
            if (const QString key = keyOf(arguments.constFirst()); secrets.contains(key))
                found.append(pathOf(key));
            return bus.send(call.createReply({QVariant::fromValue(found), none}));
        }
        if (method == QLatin1String("GetSecrets")) {
            KeyringSecrets found;
            for (const auto& path : qdbus_cast<QList<QDBusObjectPath>>(arguments.constFirst()))
                found[path]
                    = {session, {}, secrets.value(keyOf(path)), QStringLiteral("text/plain")};
            return bus.send(call.createReply(QVariant::fromValue(found)));
        }
        if (method == QLatin1String("CreateItem")) {
            const auto properties = qdbus_cast<QVariantMap>(arguments.at(0));
            const QString key
                = keyOf(properties[QStringLiteral("org.freedesktop.Secret.Item.Attributes")]);
            secrets[key] = qdbus_cast<KeyringSecret>(arguments.at(1)).value;
            return bus.send(call.createReply({QVariant::fromValue(pathOf(key)), noPrompt}));
        }
        if (method == QLatin1String("Delete")) {
            secrets.remove(keyOf(QDBusObjectPath(call.path())));
            return bus.send(call.createReply(noPrompt));
        }
        return false;
    }

private:
    static QString keyOf(const QVariant& attributes)
    {
        return qdbus_cast<QMap<QString, QString>>(attributes).value(QStringLiteral("user"));
    }
    static QString keyOf(const QDBusObjectPath& item)
    {
        const QByteArray name = item.path().section(u'/', -1).toLatin1();
        return QString::fromUtf8(QByteArray::fromHex(name));
    }
    static QDBusObjectPath pathOf(const QString& key)
    {
        return QDBusObjectPath(
            collection + QLatin1Char('/') + QString::fromLatin1(key.toUtf8().toHex()));
    }

    inline static const QString collection
        = QStringLiteral("/org/freedesktop/secrets/collection/login");
    const QDBusObjectPath session{QStringLiteral("/session")};
    PrivateBus m_bus;
};
