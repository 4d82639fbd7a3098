#pragma once

#include "core/platform/stores/secure_key_store.h"

enum class KeyringState : std::uint8_t {
    open,
    locked, // or its user is asked about each program that wants to read
    missing, // nobody has made one yet
    unknown, // no key service answers
};

// The desktop's keyring. Its answers block the thread, and several may wait for them at once.
class Keyring {
public:
    using Answer = std::expected<std::optional<QString>, SecureKeyStoreError>;

    virtual ~Keyring() = default;

    // Asks the user nothing. It may differ from secret to secret; without a key all count.
    virtual KeyringState state(const QString& key = {}) = 0;

    // Asks the user to unlock all secrets or, where there is no keyring, to make one: for as long
    // as they need.
    virtual void open() = 0;

    // Finds nothing, too, when the keyring was locked just before.
    virtual Answer read(const QString& key) = 0;
    virtual Answer write(const QString& key, const QString& secret) = 0;
    virtual Answer remove(const QString& key) = 0;
};

// The wallet on KDE, or else the default collection of the desktop's secret service. Null while it
// can't be told which, for the wallet doesn't answer.
Keyring* desktopKeyring();
