#include "core/platform/stores/keyring.h"

#include "core/async/shared_requests.h"
#include "core/platform/desktop/bus_calls.h"

#include <QDBusArgument>
#include <QDBusObjectPath>
#include <QDBusPendingReply>
#include <QDBusServiceWatcher>

#include <atomic>

using namespace Qt::StringLiterals;

using Paths = QList<QDBusObjectPath>;

static const QString secretService = u"org.freedesktop.secrets"_s;
static const QString walletService = u"org.kde.kwalletd5"_s;
static constexpr int untilAnswered = std::numeric_limits<int>::max();

static Task<QDBusMessage> askObject(
    QString place, QString interface, QString method, QVariantList arguments)
{
    auto question = QDBusMessage::createMethodCall(secretService, place, interface, method);
    question.setArguments(arguments);
    co_return co_await answerTo(question);
}

static Task<QDBusMessage> askService(QString method, QVariant argument)
{
    return askObject(
        u"/org/freedesktop/secrets"_s, u"org.freedesktop.Secret.Service"_s, method, {argument});
}

static Task<QDBusMessage> askWallets(QString method, QVariantList arguments = {}, int timeout = -1)
{
    auto question = QDBusMessage::createMethodCall(
        walletService, u"/modules/kwalletd5"_s, u"org.kde.KWallet"_s, method);
    question.setArguments(arguments);
    co_return co_await answerTo(question, timeout);
}

static Task<bool> isRunning(QString service)
{
    const QString bus = u"org.freedesktop.DBus"_s;
    auto question
        = QDBusMessage::createMethodCall(bus, u"/org/freedesktop/DBus"_s, bus, u"NameHasOwner"_s);
    question << service;
    const QDBusPendingReply<bool> hasOwner = co_await answerTo(question);
    co_return hasOwner.isValid() && hasOwner.value();
}

// On KDE the secrets are in the wallet, unless the user has switched it off. One that hangs has an
// empty name: the library must not take another keyring then, in which there are none.
static Task<std::optional<QString>> walletName()
{
    static std::atomic hasWallets = qEnvironmentVariableIntValue("KDE_SESSION_VERSION") == 5;
    static std::atomic isInUse = false;
    if (!hasWallets)
        co_return std::nullopt;
    const QDBusPendingReply<QString> name = co_await askWallets(u"networkWallet"_s);
    if (name.isValid()) {
        isInUse = true;
        co_return name.value();
    }
    if (isInUse || co_await isRunning(walletService))
        co_return QString();
    hasWallets = false;
    co_return std::nullopt;
}

static constexpr auto noCollection = u"/";

static Task<bool> isLocked(QDBusObjectPath collection)
{
    if (collection.path() == noCollection)
        co_return false;
    const QDBusPendingReply<QDBusVariant> locked
        = co_await askObject(collection.path(), u"org.freedesktop.DBus.Properties"_s, u"Get"_s,
            {u"org.freedesktop.Secret.Collection"_s, u"Locked"_s});
    co_return locked.isValid() && locked.value().variant().toBool();
}

Task<KeyringState> keyringState()
{
    if (const auto wallet = co_await walletName()) {
        if (wallet->isEmpty())
            co_return KeyringState::unknown;
        const QDBusPendingReply<bool> isOpen = co_await askWallets(u"isOpen"_s, {*wallet});
        if (isOpen.isValid() && isOpen.value())
            co_return KeyringState::open;
        const QDBusPendingReply<QStringList> names = co_await askWallets(u"wallets"_s);
        if (!names.isValid())
            co_return KeyringState::unknown;
        co_return names.value().contains(*wallet) ? KeyringState::locked : KeyringState::missing;
    }
    const QDBusPendingReply<QDBusObjectPath> collection
        = co_await askService(u"ReadAlias"_s, u"default"_s);
    if (!collection.isValid())
        co_return KeyringState::unknown;
    if (collection.value().path() == noCollection)
        co_return KeyringState::missing;
    co_return co_await isLocked(collection) ? KeyringState::locked : KeyringState::open;
}

Task<bool> mayHideSecret(QString key)
{
    const KeyringState state = co_await keyringState();
    if (state == KeyringState::locked || state == KeyringState::unknown)
        co_return true;
    if (co_await walletName())
        co_return false;
    // It may be in another collection.
    QDBusArgument attributes;
    attributes.beginMap(QMetaType::QString, QMetaType::QString);
    for (const auto& [name, value] : {std::pair(u"server"_s, u"orvo"_s), {u"user"_s, key}}) {
        attributes.beginMapEntry();
        attributes << name << value;
        attributes.endMapEntry();
    }
    attributes.endMap();
    const QDBusPendingReply<Paths, Paths> found
        = co_await askService(u"SearchItems"_s, QVariant::fromValue(attributes));
    co_return found.isValid() && !found.argumentAt<1>().isEmpty();
}

KeyringQuestion::KeyringQuestion(const QString& place)
{
    QDBusConnection::sessionBus().connect(secretService, place, u"org.freedesktop.Secret.Prompt"_s,
        u"Completed"_s, this, SLOT(finish(bool, QDBusVariant)));
    const auto* service = new QDBusServiceWatcher(secretService, QDBusConnection::sessionBus(),
        QDBusServiceWatcher::WatchForUnregistration, this);
    connect(service, &QDBusServiceWatcher::serviceUnregistered, this,
        [this] { isAccepted.completeOnce(false); });
}

void KeyringQuestion::finish(bool isDismissed, const QDBusVariant& /*result*/)
{
    isAccepted.completeOnce(!isDismissed);
}

static Task<bool> askForPassword()
{
    if (const auto wallet = co_await walletName()) {
        if (wallet->isEmpty())
            co_return false;
        const QDBusPendingReply<bool> isOpen = co_await askWallets(u"isOpen"_s, {*wallet});
        if (isOpen.isValid() && isOpen.value())
            co_return true; // the wallet's service remembers each opening until the program ends
        const QDBusPendingReply<int> handle
            = co_await askWallets(u"open"_s, {*wallet, qlonglong(0), u"orvo"_s}, untilAnswered);
        co_return handle.isValid() && handle.value() >= 0;
    }
    const QDBusPendingReply<QDBusObjectPath> collection
        = co_await askService(u"ReadAlias"_s, u"default"_s);
    if (!collection.isValid() || !co_await isLocked(collection))
        co_return true;
    const QDBusPendingReply<Paths, QDBusObjectPath> unlocking
        = co_await askService(u"Unlock"_s, QVariant::fromValue(Paths{collection}));
    const QString place = unlocking.isValid() ? unlocking.argumentAt<1>().path() : u"/"_s;
    if (place == u"/")
        co_return true;
    auto* question = new KeyringQuestion(place);
    std::ignore = askObject(place, u"org.freedesktop.Secret.Prompt"_s, u"Prompt"_s, {QString()});
    const bool isAccepted = co_await question->isAccepted;
    question->deleteLater(); // it may be what goes on here
    co_return isAccepted;
}

Task<bool> openKeyring()
{
    static SharedRequests<bool, bool> questions;
    // Nobody joins one that was asked while the keyring didn't answer.
    if (co_await keyringState() == KeyringState::open)
        co_return true;
    co_return co_await questions.ask(true, askForPassword);
}
