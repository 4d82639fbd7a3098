/*
 * Decides which pages are open and hands them to the views. Methods such as go, push and close
 * work out a new list of pages, which passes through m_guard, so that unsaved changes can hold it
 * up. The result reaches show, which stores it in m_open and queues showNow; that updates the page
 * models, the location and the signals once for all changes made in between. Changes of the
 * sign-in state can replace all pages.
 */
#include "app/router/app_router.h"

#include "app/router/sign_in_redirect.h"
#include "core/di/service_container.h"
#include "core/log/log.h"
#include "core/platform/mobile_platform.h"

#include <QCoreApplication>
#include <QJSEngine>

#include <ranges>

using namespace Qt::StringLiterals;
using namespace std::chrono_literals;

static constexpr auto fadeOutTime = 90ms;

static const QString conversationsPath = u"/conversations"_s;
static const QString exitQuestion = u"appExitConfirmationDialog"_s;

// The routes must contain "/unsaved-changes-dialog", because the guard's page is taken from its
// last match. Building it uses m_routes and m_lastKey, so the class must declare both before
// m_guard.
AppRouter::AppRouter(std::vector<Route> routes, std::shared_ptr<QVClient> client,
    std::function<bool()> isAutoSignInEnabled, std::shared_ptr<RouterLocationHolder> location)
    : m_routes(std::move(routes))
    , m_client(std::move(client))
    , m_isAutoSignInEnabled(std::move(isAutoSignInEnabled))
    , m_location(std::move(location))
    , m_guard(withKey(pageAt(matchRoutes(m_routes, u"/unsaved-changes-dialog"_s).back())))
{
    m_fadeOut.setSingleShot(true);
    m_fadeOut.setInterval(fadeOutTime);
    connect(&m_fadeOut, &QTimer::timeout, this, &AppRouter::showNow);
    // Opens a page before subscribing, because the listener reads the top page.
    go(u"/"_s);
    m_authentication = m_client->authState.subscribe([this](QVAuthState) {
        if (const auto instead = redirectFor(m_open.topPage().path)) {
            m_open = {}; // doesn't ask: changes can't be saved without a session
            go(*instead);
        }
    });
}

AppRouter* AppRouter::create(QQmlEngine* /*engine*/, QJSEngine* /*scriptEngine*/)
{
    AppRouter* router = services().resolve<AppRouter>().get();
    // The container owns the router; without this, the QML engine could delete it as well.
    QJSEngine::setObjectOwnership(router, QJSEngine::CppOwnership);
    return router;
}

void AppRouter::go(const QString& location, const QVariantMap& attached)
{
    const QString path = pathOf(parseLocation(location));
    // The target of a redirect is checked again, so signInRedirect must lead to a path that it
    // doesn't redirect further. The attached values are dropped.
    if (const auto instead = redirectFor(path))
        return go(*instead);

    const auto matches = matchRoutes(m_routes, location);
    if (matches.empty())
        return moveTo(m_open.replacedBy({withKey(missingPage(path))}));

    RoutedPage target = withKey(pageAt(matches.back(), attached));
    if (target.isDialog()) {
        // A dialog opens over the current pages. Other dialogs close, except those that only a
        // button may close.
        OpenPages next = m_open;
        std::erase_if(next.all, [&](const RoutedPage& open) {
            return open.isDialog() && !open.closesByButtonOnly() && !open.isSame(target);
        });
        next.put(std::move(target));
        return moveTo(std::move(next));
    }

    std::vector<RoutedPage> pages;
    // On phones, going back always ends at the conversations.
    if (isMobilePlatform() && !isPublicPage(path) && matches.front().path != conversationsPath)
        pages.push_back(withKey(pageAt(matchRoutes(m_routes, conversationsPath).back())));
    // The matches run from the outermost route to the target, and each becomes a page. On a phone,
    // a private page with one parent thus gives three pages: conversations, parent, target.
    for (const RouteMatch& match : matches | std::views::take(matches.size() - 1))
        pages.push_back(withKey(pageAt(match)));
    pages.push_back(std::move(target));
    OpenPages next = m_open.replacedBy(std::move(pages));
    // Where the route allows it, a page that would replace a form with unsaved changes opens on
    // top of it instead, and the form stays open.
    if (!matches.back().route->opensOverForms || !m_open.losesChanges(next))
        return moveTo(std::move(next));
    change([page = next.topPage()](OpenPages& open) {
        open.close(page.key); // it may be covered by other pages
        open.put(page);
    });
}

void AppRouter::push(const QString& name, const QVariantMap& values, const QVariantMap& attached)
{
    const auto route = std::ranges::find(m_routes, name, &Route::name);
    if (route == m_routes.end()) {
        logError(u"No route is named "_s + name);
        return;
    }
    QMap<QString, QString> texts;
    for (const auto& [key, value] : values.asKeyValueRange())
        texts.insert(key, value.toString());
    const QString location = locationFor(route->path, texts);
    const auto matches = matchRoutes(m_routes, location);
    // Leaves these cases to go, which shows the page for unknown paths or follows the redirect.
    // The attached values are lost then.
    if (matches.empty() || redirectFor(matches.back().path))
        return go(location);
    change(
        [page = withKey(pageAt(matches.back(), attached))](OpenPages& pages) { pages.put(page); });
}

void AppRouter::close(int key)
{
    change([key](OpenPages& pages) { pages.close(key); });
}

void AppRouter::leave(int key)
{
    OpenPages next = m_open;
    next.close(key);
    // Only moveTo asks about unsaved changes, so it is used if closing this page would lose some.
    if (m_open.losesChanges(next))
        moveTo(std::move(next));
    else
        close(key);
}

// Returns true if the application quits now, and false if the user is asked first, about the
// running call or about unsaved changes. An empty list of pages is what makes show quit.
bool AppRouter::quit(bool endsCall)
{
    if (m_isInCall && !endsCall) {
        push(exitQuestion);
        return false;
    }
    // Read first, because moveTo can change m_open.
    const bool losesChanges = m_open.losesChanges({});
    moveTo({});
    return !losesChanges;
}

void AppRouter::setInCall(bool isInCall)
{
    if (std::exchange(m_isInCall, isInCall) != isInCall)
        Q_EMIT isInCallChanged();
}

void AppRouter::setChanged(int key, bool hasChanges)
{
    change([=](OpenPages& pages) { pages.setChanged(key, hasChanges); });
}

void AppRouter::discardChanges()
{
    show(m_guard.discardChanges(m_open));
}

void AppRouter::back()
{
    // Needs an open page. This holds because show quits instead of storing an empty list.
    const RoutedPage& top = m_open.all.back();
    if (m_open.all.size() > 1)
        leave(top.key);
    else if (top.path == conversationsPath || top.path == u"/sign-in")
        push(exitQuestion);
    else if (top.path != u"/") // the entry page opens the next page by itself
        go(u"/sign-in"_s);
}

bool AppRouter::isOpen(const QString& name) const
{
    return std::ranges::any_of(
        m_open.all, [&](const RoutedPage& page) { return page.route->name == name; });
}

void AppRouter::openChat(
    const Interlocutor& interlocutor, const QString& conversationId, const QString& messageId)
{
    // Empty ids are left out, so the page sees them as missing.
    QVariantMap values{{u"id"_s, interlocutor.id}, {u"type"_s, int(interlocutor.type)}};
    if (!conversationId.isEmpty())
        values.insert(u"conversationId"_s, conversationId);
    if (!messageId.isEmpty())
        values.insert(u"messageId"_s, messageId);
    push(u"chat"_s, values);
}

void AppRouter::openConversationsPage()
{
    go(conversationsPath);
}

void AppRouter::openDeveloperMenu()
{
    if (isTest())
        go(u"/dev-menu"_s);
}

void AppRouter::openLink(const QString& path)
{
    const auto matches = matchRoutes(m_routes, path);
    // A link without a valid page leaves the open pages alone, whereas go would replace them with
    // the page for unknown paths.
    if (matches.empty() || !matches.back().route->opensFromLinks())
        return logWarning(u"A link has no valid page"_s);
    // Public pages, such as the page for setting a password, only open from links if the user is
    // signed out.
    if (m_client->authState.value() == QVAuthState::signedOut
        || !isPublicPage(matches.back().route->path))
        go(path);
}

std::optional<QString> AppRouter::redirectFor(const QString& path) const
{
    return signInRedirect(path, m_client->authState.value(), m_isAutoSignInEnabled());
}

RoutedPage AppRouter::withKey(RoutedPage page)
{
    // The key identifies this opening of a page, so that close and setChanged find the right one
    // among several pages of the same route.
    page.key = ++m_lastKey;
    return page;
}

// Replaces the open pages. If unsaved changes would be lost, asks the user first.
void AppRouter::moveTo(OpenPages next)
{
    show(m_guard.moveTo(m_open, std::move(next)));
}

// Opens or closes single pages while the other pages stay open.
void AppRouter::change(const std::function<void(OpenPages&)>& change)
{
    show(m_guard.change(m_open, change));
}

void AppRouter::show(OpenPages next)
{
    if (next.all.empty())
        return QCoreApplication::quit();
    m_open = std::move(next);
    m_fadeOut.stop(); // the next page doesn't wait until closed pages have faded out
    // Several changes in a row, such as a closed page and a newly opened one, cause a single
    // update once control is back in the event loop.
    if (!std::exchange(m_isShowPending, true))
        QMetaObject::invokeMethod(this, &AppRouter::showNow, Qt::QueuedConnection);
}

// Runs after show and, if closed pages are fading out, again when the timer ends. The second run
// starts from the frames that the first one stored.
void AppRouter::showNow()
{
    // Reset before the models change, so that a view which navigates while it is being created
    // queues another update.
    m_isShowPending = false;
    const QString location // read first, because new views may close pages at once
        = std::ranges::find_if(m_open.all | std::views::reverse, &RoutedPage::isRequested)->path;
    PageFrames next = nextFrames(m_frames, m_open);
    m_frames.state.isFadingOut = next.state.isFadingOut; // set first: closed views read it
    m_rootPages.setItems(next.pages[Navigator::root]);
    m_signedInPages.setItems(next.pages[Navigator::authenticatedScopeShell]);
    m_navigationBarPages.setItems(next.pages[Navigator::navigationBar]);
    m_homePages.setItems(next.pages[Navigator::home]);
    m_dialogs.setItems(next.dialogs);
    const bool isOther = next.state != m_frames.state;
    m_frames = std::move(next);
    if (isOther)
        Q_EMIT stateChanged();
    m_location->moveTo(location);
    reportClosedPages();
    if (state().isFadingOut)
        m_fadeOut.start(); // started last, because creating the views takes long
    // Reset with the reading, so that each reopening is reported once; 0 means that there was
    // none.
    if (const int key = std::exchange(m_open.openedAgain, 0))
        Q_EMIT openedAgain(key);
}

// Compares the names with those of the previous update. A name counts as closed when its last page
// is gone: closing one of two chats reports nothing. Pages opened and closed between two updates
// aren't reported either.
void AppRouter::reportClosedPages()
{
    QSet<QString> names;
    for (const RoutedPage& page : m_open.all)
        names.insert(page.route->name);
    const QSet<QString> closed = std::exchange(m_openNames, names) - names;
    for (const QString& name : closed)
        Q_EMIT pageClosed(name);
}
