#pragma once

#include "core/async/race.h"

#include <QCoreApplication>
#include <QDBusConnection>
#include <QDBusError>
#include <QDBusMessage>
#include <QDBusPendingCallWatcher>

// The answer of a program on the desktop's bus, which may be an error. Without a time-out in
// milliseconds it is waited for as long as usual.
inline Task<QDBusMessage> answerTo(QDBusMessage call, int timeout = -1)
{
    const Promise<QDBusMessage> answer;
    const QDBusConnection bus = QDBusConnection::sessionBus();
    if (!bus.isConnected()) { // then Qt never tells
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
