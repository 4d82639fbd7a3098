#pragma once

#include "core/platform/stores/secure_key_store.h"

enum class KeyringState : std::uint8_t {
    open,
    locked, // or the user has yet to allow this program to read
    missing, // the user hasn't created one yet
    unknown, // no key service responds
};

// The desktop's keyring. All functions block, and several threads may call them at once.
class Keyring {
public:
    using Answer = std::expected<std::optional<QString>, SecureKeyStoreError>;

    virtual ~Keyring() = default;

    // Never asks the user. Returns the state for the secret with this key, or for all secrets if
    // `key` is empty.
    virtual KeyringState state(const QString& key = {}) = 0;

    // Asks the user to unlock all secrets or, if there is no keyring, to create one. Waits until
    // the user has replied, without a timeout.
    virtual void open() = 0;

    // Also returns null if the keyring has just been locked.
    virtual Answer read(const QString& key) = 0;
    virtual Answer write(const QString& key, const QString& secret) = 0;
    virtual Answer remove(const QString& key) = 0;
};

// Returns the wallet on KDE, and the default collection of the secret service on other desktops.
// Null while KDE's wallet is running but doesn't respond.
Keyring* desktopKeyring();
