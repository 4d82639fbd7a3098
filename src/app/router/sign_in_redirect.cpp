#include "app/router/sign_in_redirect.h"

#include "core/platform/mobile_platform.h"

using namespace Qt::StringLiterals;

bool isPublicPage(const QString& path)
{
    static const QStringList paths{
        u"/"_s, u"/sign-in"_s, u"/forgot-password"_s, u"/set-password"_s};
    return paths.contains(path) || (path == u"/register" && !isMobilePlatform());
}

std::optional<QString> signInRedirect(
    const QString& path, QVAuthState state, bool isAutoSignInEnabled)
{
    if (path == u"/app-exit-confirmation-dialog")
        return std::nullopt; // this dialog may be open over any page
    switch (state) {
    case QVAuthState::initial:
    case QVAuthState::unknown:
        return std::nullopt;
    case QVAuthState::authenticated:
        if (!isPublicPage(path))
            return std::nullopt;
        return path == u"/register" ? u"/scheme-choice"_s : u"/conversations"_s;
    case QVAuthState::unauthenticated:
        // With automatic sign-in, the session is expected to be restored.
        if (isPublicPage(path) || isAutoSignInEnabled)
            return std::nullopt;
        return u"/sign-in"_s;
    case QVAuthState::signedOut:
        if (isPublicPage(path) && path != u"/")
            return std::nullopt;
        return u"/sign-in"_s;
    }
    Q_UNREACHABLE();
}
