#pragma once

#include "fakes/private_bus.h"

#include <QDBusArgument>
#include <QDBusConnection>
#include <QDBusContext>
#include <QImage>
#include <QVariantMap>

struct ShownToast {
    quint32 number = 0;
    QString title;
    QString text;
    QImage picture;
};

// A notification server on a private bus. It only replies while the test's event loop is running.
class NotificationServer : public QObject, protected QDBusContext {
    Q_OBJECT
    Q_CLASSINFO("D-Bus Interface", "org.freedesktop.Notifications")

public:
    void start()
    {
        desktop().registerObject(QStringLiteral("/org/freedesktop/Notifications"), this,
            QDBusConnection::ExportAllSlots | QDBusConnection::ExportAllSignals);
        if (!desktop().registerService(QStringLiteral("org.freedesktop.Notifications")))
            qFatal("The test's notification server doesn't start");
    }
    // After the next start() the server has another unique name on the bus.
    void stop()
    {
        desktop().unregisterService(QStringLiteral("org.freedesktop.Notifications"));
        QDBusConnection::disconnectFromBus(QStringLiteral("desktop"));
        toasts.clear();
        m_lastNumber = 0;
    }

    void click(const QString& title)
    {
        for (const ShownToast& toast : toasts) {
            if (toast.title == title)
                Q_EMIT ActionInvoked(toast.number, QStringLiteral("default"));
        }
    }

    // The texts of the shown toasts, oldest first.
    QStringList texts() const
    {
        QStringList result;
        for (const ShownToast& toast : toasts)
            result.append(toast.text);
        return result;
    }

    QStringList capabilities{QStringLiteral("body"), QStringLiteral("body-markup")};
    QList<ShownToast> toasts;
    int requests = 0;
    bool isSilent = false; // never replies
    int unanswered = 0;

public Q_SLOTS:
    QStringList GetCapabilities()
    {
        if (isSilent) {
            ++unanswered;
            setDelayedReply(true);
        }
        return capabilities;
    }

    quint32 Notify(const QString& /*program*/, quint32 /*replaced*/, const QString& /*icon*/,
        const QString& title, const QString& text, const QStringList& /*actions*/,
        const QVariantMap& hints, int /*timeout*/)
    {
        ++requests;
        toasts.append({++m_lastNumber, title, text, pictureIn(hints)});
        return m_lastNumber;
    }

    void CloseNotification(quint32 number)
    {
        if (toasts.removeIf([=](const ShownToast& toast) { return toast.number == number; }) > 0)
            Q_EMIT NotificationClosed(number, 3);
    }

Q_SIGNALS:
    void ActionInvoked(quint32 number, const QString& action);
    void NotificationClosed(quint32 number, quint32 reason);

private:
    static QDBusConnection desktop()
    {
        return QDBusConnection::connectToBus(
            QDBusConnection::SessionBus, QStringLiteral("desktop"));
    }

    static QImage pictureIn(const QVariantMap& hints)
    {
        if (!hints.contains(QStringLiteral("image-data")))
            return {};
        const auto data = hints[QStringLiteral("image-data")].value<QDBusArgument>();
        int width = 0;
        int height = 0;
        int lineSize = 0;
        int bits = 0;
        int channels = 0;
        bool hasAlpha = false;
        QByteArray pixels;
        data.beginStructure();
        data >> width >> height >> lineSize >> hasAlpha >> bits >> channels >> pixels;
        data.endStructure();
        if (!hasAlpha || bits != 8 || channels != 4 || pixels.size() != lineSize * height)
            return {};
        return QImage(reinterpret_cast<const uchar*>(pixels.constData()), width, height, lineSize,
            QImage::Format_RGBA8888)
            .copy();
    }

    PrivateBus m_bus;
    quint32 m_lastNumber = 0;
};
