#pragma once

#include "core/api/api_result.h"

// The session could not be started, and the user can't do anything about the cause.
class SessionStartException : public AppFailure {
public:
    std::optional<QString> message() const override;
};

// The server ended the session.
class SessionEndedByServer : public AppFailure {
public:
    std::optional<QString> message() const override;
};

// The computer's keyring doesn't respond or can't store a secret.
class KeyStorageFailure : public AppFailure {
public:
    std::optional<QString> message() const override;
};

// The user's data can't be read or written.
class FileStorageFailure : public AppFailure {
public:
    std::optional<QString> message() const override;
};
