#pragma once

#include "core/async/race.h"

#include <QCoreApplication>
#include <QDBusConnection>
#include <QDBusError>
#include <QDBusMessage>
#include <QDBusPendingCallWatcher>

// Sends a call over the session bus and returns the reply, which may be an error. `timeout` is in
// milliseconds; -1 stands for D-Bus's default.
inline Task<QDBusMessage> answerTo(QDBusMessage call, int timeout = -1)
{
    const Promise<QDBusMessage> answer;
    const QDBusConnection bus = QDBusConnection::sessionBus();
    if (!bus.isConnected()) { // QDBusPendingCallWatcher would never finish
        const auto error = QDBusMessage::createError(QDBusError::Disconnected, QString());
        QMetaObject::invokeMethod(
            QCoreApplication::instance(), [=] { answer.completeOnce(error); },
            Qt::QueuedConnection);
        co_return co_await answer;
    }
    const auto* waiting = new QDBusPendingCallWatcher(bus.asyncCall(call, timeout));
    QObject::connect(waiting, &QDBusPendingCallWatcher::finished, waiting,
        [answer](QDBusPendingCallWatcher* finished) {
            finished->deleteLater();
            answer.completeOnce(finished->reply());
        });
    co_return co_await answer;
}
