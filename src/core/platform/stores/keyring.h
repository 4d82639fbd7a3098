#pragma once

#include "core/async/race.h"

#include <QDBusVariant>

// The desktop's keyring as a whole: the default collection of its secret service or, on KDE, its
// wallet.
enum class KeyringState : std::uint8_t {
    open,
    locked,
    missing, // nobody has made one yet
    unknown, // no key service answers
};

// Asks the user nothing.
Task<KeyringState> keyringState();

// Whether the keyring may hold this secret without telling. It shows nothing while it is locked.
Task<bool> mayHideSecret(QString key);

// Asks the user for the password of a locked one, for as long as they need: once for all who want
// it meanwhile, which must be on one thread. False when they refuse.
Task<bool> openKeyring();

// The user's answer to a question of the secret service, which comes by a signal.
class KeyringQuestion : public QObject {
    Q_OBJECT

public:
    explicit KeyringQuestion(const QString& place);

    const OnceCompleter<bool> isAccepted;

private Q_SLOTS:
    void finish(bool isDismissed, const QDBusVariant& result);
};
