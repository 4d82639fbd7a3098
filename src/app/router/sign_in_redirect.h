#pragma once

#include "core/messaging/qv_client.h"

// Whether the page with this path is shown without a session.
bool isPublicPage(const QString& path);

// Returns the location to show instead of this path, or null. Public pages are only for users who
// aren't signed in, and all other pages only for users who are.
std::optional<QString> signInRedirect(
    const QString& path, QVAuthState state, bool isAutoSignInEnabled);
