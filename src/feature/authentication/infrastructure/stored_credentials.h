#pragma once

#include "core/messaging/sign_in_credentials.h"

// The format of the credentials in the key storage.
QString storedCredentialsToJson(const SignInCredentials& credentials);

// Returns null if the text can't be parsed.
std::optional<SignInCredentials> storedCredentialsFromJson(const QString& text);
