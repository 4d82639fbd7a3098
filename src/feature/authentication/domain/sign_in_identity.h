#pragma once

#include "core/messaging/sign_in_credentials.h"

// Parses an e-mail address or a QV number that was typed or pasted. Any other text is returned as
// an address, which the server refuses.
SignInIdentity signInIdentityFromText(const QString& text);
