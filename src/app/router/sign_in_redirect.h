#pragma once

#include "core/messaging/qv_client.h"

// Whether the page with this path is shown without a session.
bool isPublicPage(const QString& path);

// Returns the location to show instead of this path, or null. Public pages are only for users who
// aren't signed in, all other pages only for signed-in users.
std::optional<QString> signInRedirect(
    const QString& path, QVAuthState state, bool isAutoSignInEnabled);
