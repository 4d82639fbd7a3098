#include "core/platform/desktop/awake_screen.h"

#include "core/log/log.h"
#include "core/platform/desktop/bus_calls.h"
#include "core/platform/desktop/user_absence.h"

using namespace Qt::StringLiterals;

namespace {

// A service of the desktop that programs can ask to stay awake.
struct Inhibitor {
    QString service;
    QString interface = service;
    QString endMethod = u"UnInhibit"_s;
};

} // namespace

static QDBusMessage inhibitorCall(
    const Inhibitor& inhibitor, const QString& method, const QVariantList& arguments)
{
    const QString path = u'/' + QString(inhibitor.interface).replace(u'.', u'/');
    auto call
        = QDBusMessage::createMethodCall(inhibitor.service, path, inhibitor.interface, method);
    call.setArguments(arguments);
    return call;
}

static Task<> stayAwake(Inhibitor inhibitor, QVariantList arguments, Promise<bool> end)
{
    const QDBusMessage answer
        = co_await answerTo(inhibitorCall(inhibitor, u"Inhibit"_s, arguments));
    if (answer.type() == QDBusMessage::ErrorMessage || answer.arguments().isEmpty()) {
        logInfo(u"A request to stay awake failed: "_s + answer.errorMessage());
        co_return;
    }
    co_await end;
    QDBusConnection::sessionBus().send(
        inhibitorCall(inhibitor, inhibitor.endMethod, answer.arguments()));
}

static Subscription inhibition(const Inhibitor& inhibitor, const QVariantList& arguments)
{
    const Promise<bool> end;
    std::ignore = stayAwake(inhibitor, arguments, end);
    return Subscription(std::shared_ptr<void>(nullptr, [end](void*) { end.completeOnce(true); }));
}

Subscription keepScreenAwake(const QString& reason)
{
    return inhibition({u"org.freedesktop.ScreenSaver"_s}, {u"Orvo"_s, reason});
}

Subscription keepComputerAwake(const QString& reason)
{
    // During this request GNOME also refuses when the user wants to suspend the computer.
    const auto blockGnome = [reason] {
        const quint32 noWindow = 0;
        const quint32 suspend = 4;
        return inhibition({.service = u"org.gnome.SessionManager"_s, .endMethod = u"Uninhibit"_s},
            {u"Orvo"_s, noWindow, reason, suspend});
    };
    const Inhibitor plasmaOrXfce{.service = u"org.freedesktop.PowerManagement"_s,
        .interface = u"org.freedesktop.PowerManagement.Inhibit"_s};
    return {whileUserIsAway(blockGnome), inhibition(plasmaOrXfce, {u"Orvo"_s, reason})};
}
