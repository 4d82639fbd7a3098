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

// Asks the desktop's key service. One that hangs is given up, but a user may take minutes to type
// the keyring's password. Who refuses that denies the access.
Task<KeyServiceAnswer> askKeyService(KeyServiceRequest request, std::shared_ptr<Clock> clock);
