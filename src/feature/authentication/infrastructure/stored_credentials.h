#pragma once

#include "core/messaging/sign_in_credentials.h"

// The text in which credentials are kept in the key storage.
QString storedCredentialsToJson(const SignInCredentials& credentials);

// Nothing when the text can't be read.
std::optional<SignInCredentials> storedCredentialsFromJson(const QString& text);
