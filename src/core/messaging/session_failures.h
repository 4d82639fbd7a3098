#pragma once

#include "core/api/api_result.h"

// No session could be started for a reason that the user can't do anything about.
class SessionStartException : public AppFailure {
public:
    std::optional<QString> message() const override;
};

// The server announced the end of the session.
class SessionEndedByServer : public AppFailure {
public:
    std::optional<QString> message() const override;
};

// The computer's keyring can't be reached, or nothing can be stored there.
class KeyStorageFailure : public AppFailure {
public:
    std::optional<QString> message() const override;
};

// The user's data can't be read or written.
class FileStorageFailure : public AppFailure {
public:
    std::optional<QString> message() const override;
};
