#pragma once

#include "core/messaging/sign_in_credentials.h"

// Who signs in, from what was typed or pasted: an e-mail address or a QV number. Anything else is
// left for the server to refuse.
SignInIdentity signInIdentityFromText(const QString& text);
