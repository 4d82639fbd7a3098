#include "core/platform/desktop/awake_screen.h"

#include "core/log/log.h"
#include "core/platform/desktop/bus_calls.h"

using namespace Qt::StringLiterals;

static QDBusMessage screenSaverCall(const QString& method, const QVariantList& arguments)
{
    const QString name = u"org.freedesktop.ScreenSaver"_s;
    auto call
        = QDBusMessage::createMethodCall(name, u"/org/freedesktop/ScreenSaver"_s, name, method);
    call.setArguments(arguments);
    return call;
}

static Task<> stayAwake(QString reason, Promise<bool> end)
{
    const QDBusMessage answer
        = co_await answerTo(screenSaverCall(u"Inhibit"_s, {u"Orvo"_s, reason}));
    if (answer.type() == QDBusMessage::ErrorMessage || answer.arguments().isEmpty()) {
        logWarning(u"Can't keep the screen on: "_s + answer.errorMessage());
        co_return;
    }
    co_await end;
    QDBusConnection::sessionBus().send(screenSaverCall(u"UnInhibit"_s, answer.arguments()));
}

Subscription keepScreenAwake(const QString& reason)
{
    const Promise<bool> end;
    std::ignore = stayAwake(reason, end);
    return Subscription(std::shared_ptr<void>(nullptr, [end](void*) { end.completeOnce(true); }));
}
