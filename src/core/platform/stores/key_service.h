#pragma once

#include "core/async/clock.h"
#include "core/async/task.h"

#include <qt6keychain/keychain.h>

struct KeyServiceRequest {
    enum class Kind : std::uint8_t { read, write, remove };

    Kind kind;
    QString key;
    QString secret = {}; // to write
};

struct KeyServiceAnswer {
    QKeychain::Error error = QKeychain::NoBackendAvailable;
    QString message;
    QString secret;
};

// Asks the desktop's key service. One that hangs gives no answer for long, but a user may take
// minutes to type the keyring's password.
Task<KeyServiceAnswer> askKeyService(KeyServiceRequest request, std::shared_ptr<Clock> clock);

// Whether the desktop has one.
bool hasKeyService();

// A user who doesn't unlock the keyring hides its secrets: the service says that there are none.
Task<bool> isLocked(QString key);

// Whether the service has no keyring to store in. It asks the user to make one then.
Task<bool> isWithoutKeyring();
