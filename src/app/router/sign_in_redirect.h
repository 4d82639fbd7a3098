#pragma once

#include "core/messaging/qv_client.h"

// Whether the page with this path is there for everybody.
bool isPublicPage(const QString& path);

// Keeps who isn't signed in on the public pages, and who is off them: the location to show in
// place of the one with this path, or nothing.
std::optional<QString> signInRedirect(
    const QString& path, QVAuthState state, bool isAutoSignInEnabled);
