#include "app/router/app_router.h"

#include "app/router/sign_in_redirect.h"
#include "core/di/service_container.h"
#include "core/log/log.h"
#include "core/platform/mobile_platform.h"

#include <QJSEngine>

#include <ranges>

using namespace Qt::StringLiterals;
using namespace std::chrono_literals;

// Older pages than these are built anew when they are seen again, except the lowest: every way back
// leads to it.
static constexpr int maxLivePages = 2;

static constexpr auto timeToLeave = 90ms;

AppRouter::AppRouter(std::vector<Route> routes, std::shared_ptr<QVClient> client,
    std::function<bool()> isAutoSignInEnabled, std::shared_ptr<RouterLocationHolder> location)
    : m_routes(std::move(routes))
    , m_client(std::move(client))
    , m_isAutoSignInEnabled(std::move(isAutoSignInEnabled))
    , m_location(std::move(location))
{
    m_leaving.setSingleShot(true);
    m_leaving.setInterval(timeToLeave);
    connect(&m_leaving, &QTimer::timeout, this, &AppRouter::show);
    go(u"/"_s);
    m_authentication = m_client->authState.subscribe([this](QVAuthState) {
        // Dialogs go with the page below them.
        const auto page
            = std::ranges::find_if_not(m_pages | std::views::reverse, &RoutedPage::isDialog);
        if (const auto instead = redirectFor(page->path)) {
            m_changed.clear(); // without a session nothing can be saved
            go(*instead);
        }
    });
}

AppRouter* AppRouter::create(QQmlEngine* /*engine*/, QJSEngine* /*scriptEngine*/)
{
    AppRouter* router = services().resolve<AppRouter>().get();
    QJSEngine::setObjectOwnership(router, QJSEngine::CppOwnership);
    return router;
}

static const QString conversationsPath = u"/conversations"_s;

// Views are named without the folder that all modules share.
static QUrl viewUrl(const QString& view)
{
    return QUrl(u"qrc:/qt/qml/Orvo/"_s + view + u".qml"_s);
}

void AppRouter::go(const QString& location, const QVariantMap& attached)
{
    const QString path = pathOf(parseLocation(location));
    if (const auto instead = redirectFor(path))
        return go(*instead);

    auto matches = matchRoutes(m_routes, location);
    if (matches.empty())
        return open({{.path = path, .view = viewUrl(u"Shell/PageFallback"_s)}});

    RoutedPage target = pageFor(matches.back(), attached);
    if (target.isDialog()) {
        if (isOnTop(target))
            return; // pressed twice
        auto pages = m_pages;
        std::erase_if(pages, &RoutedPage::isDialog);
        target.key = ++m_lastKey;
        pages.push_back(std::move(target));
        return replacePages(std::move(pages));
    }

    matches.pop_back();
    std::vector<RoutedPage> pages;
    pages.reserve(matches.size() + 1);
    for (const RouteMatch& match : matches)
        pages.push_back(pageFor(match));
    pages.push_back(std::move(target));
    // On a phone every way back ends at the conversations.
    if (isMobilePlatform() && !isPublicPage(path) && pages.front().path != conversationsPath)
        pages.insert(pages.begin(), pageFor(matchRoutes(m_routes, conversationsPath).back()));
    open(std::move(pages));
}

void AppRouter::push(const QString& name, const QVariantMap& values, const QVariantMap& attached)
{
    const auto route = std::ranges::find(m_routes, name, &Route::name);
    if (route == m_routes.end()) {
        logError(u"AppRouter: no route is named "_s + name);
        return;
    }
    QMap<QString, QString> texts;
    for (const auto& [key, value] : values.asKeyValueRange())
        texts.insert(key, value.toString());
    const QString location = locationFor(route->path, texts);
    const auto matches = matchRoutes(m_routes, location);
    if (matches.empty() || redirectFor(matches.back().path))
        return go(location);
    put(pageFor(matches.back(), attached));
}

void AppRouter::close(int key)
{
    const auto gone = std::ranges::find(m_pages, key, &RoutedPage::key);
    if (gone == m_pages.begin() || gone == m_pages.end())
        return;
    m_pages.erase(gone);
    showSoon();
    endNeedlessQuestion();
}

void AppRouter::leave(int key)
{
    if (m_changed.contains(key))
        askBefore([this, key] { close(key); });
    else
        close(key);
}

void AppRouter::setChanged(int key, bool isChanged)
{
    if (isChanged)
        m_changed.insert(key);
    else
        m_changed.remove(key);
    endNeedlessQuestion();
}

void AppRouter::askBefore(std::function<void()> step)
{
    m_afterQuestion = std::move(step);
    push(u"unsavedChangesDialog"_s);
}

void AppRouter::dropChanges()
{
    if (const auto step = std::exchange(m_afterQuestion, {}))
        step();
}

// While the user is asked, the form may be saved.
void AppRouter::endNeedlessQuestion()
{
    const auto question = std::ranges::find(m_pages, u"unsavedChangesDialog"_s, &RoutedPage::name);
    const auto hasChanges = [this](const RoutedPage& page) { return m_changed.contains(page.key); };
    if (question == m_pages.end() || std::ranges::any_of(m_pages, hasChanges))
        return;
    m_pages.erase(question);
    showSoon();
    dropChanges();
}

void AppRouter::back()
{
    const QString& path = m_pages.back().path;
    if (m_pages.size() > 1)
        leave(m_pages.back().key);
    else if (path == conversationsPath || path == u"/sign-in")
        push(u"appExitConfirmationDialog"_s);
    else if (path != u"/") // the start goes on by itself
        go(u"/sign-in"_s);
}

bool AppRouter::isOpen(const QString& name) const
{
    return std::ranges::any_of(m_pages, [&](const RoutedPage& page) { return page.name == name; });
}

void AppRouter::openChat(
    const Interlocutor& interlocutor, const QString& conversationId, const QString& messageId)
{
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
    if (matches.empty() || !matches.back().route->opensFromLinks())
        return logWarning(u"AppRouter: a link names no page"_s);
    // Who is signed in, or just coming back, stays so.
    if (m_client->authState.value() == QVAuthState::signedOut
        || !isPublicPage(matches.back().route->path))
        go(path);
}

std::optional<QString> AppRouter::redirectFor(const QString& path) const
{
    return signInRedirect(path, m_client->authState.value(), m_isAutoSignInEnabled());
}

RoutedPage AppRouter::pageFor(const RouteMatch& match, const QVariantMap& attached)
{
    const Route& route = *match.route;
    RoutedPage page{.name = route.name,
        .path = match.path,
        .navigator = route.navigator,
        .presentation = route.presentation};
    const QString common = page.isDialog() ? u"Shell/DialogFallback"_s : u"Shell/PageFallback"_s;
    page.fallback = viewUrl(route.fallback.isEmpty() ? common : route.fallback);
    auto inputs = route.inputs ? route.inputs(match.state) : QVariantMap();
    if (!inputs) {
        page.view = page.fallback;
    } else {
        page.view = viewUrl(route.view);
        inputs->insert(attached);
        page.inputs = *inputs;
    }
    return page;
}

// Takes the place of all pages. One that was open before stays as it is.
void AppRouter::open(std::vector<RoutedPage> pages)
{
    for (RoutedPage& page : pages) {
        auto topmostFirst = m_pages | std::views::reverse;
        const auto same = std::ranges::find_if(topmostFirst, [&](const RoutedPage& open) {
            return open.path == page.path && open.view == page.view && open.inputs == page.inputs;
        });
        const bool isOpen = same != topmostFirst.end();
        page.key = isOpen ? same->key : ++m_lastKey;
        m_openedAgain = isOpen ? page.key : 0;
    }
    replacePages(std::move(pages));
}

void AppRouter::replacePages(std::vector<RoutedPage> pages)
{
    const bool endsForm = std::ranges::any_of(m_pages, [&](const RoutedPage& open) {
        return m_changed.contains(open.key)
            && std::ranges::find(pages, open.key, &RoutedPage::key) == pages.end();
    });
    if (endsForm && pages.back().name == u"videoConference")
        return put(std::move(pages.back())); // whoever is there waits for no answer
    const auto replace = [this, pages = std::move(pages)] {
        m_pages = pages;
        showSoon();
    };
    if (endsForm)
        askBefore(replace);
    else
        replace();
}

bool AppRouter::isOnTop(const RoutedPage& page) const
{
    return page.path == m_pages.back().path && page.inputs == m_pages.back().inputs;
}

void AppRouter::put(RoutedPage page)
{
    if (isOnTop(page)) {
        m_openedAgain = m_pages.back().key;
    } else {
        page.key = ++m_lastKey;
        m_pages.push_back(std::move(page));
    }
    showSoon();
}

void AppRouter::showSoon()
{
    m_leaving.stop(); // whoever goes on meanwhile waits no longer
    if (std::exchange(m_isShowPending, true))
        return;
    QMetaObject::invokeMethod(this, &AppRouter::show, Qt::QueuedConnection);
}

// Whether it or the frame around it comes in place of something else.
bool AppRouter::fadesIn(const RoutedPage& next) const
{
    const bool isInSession = m_state.hasSignedInArea && next.navigator != Navigator::root;
    const bool isHome = next.navigator == Navigator::home;
    return isInSession && next.path != m_state.pagePath
        && (next.isFading() || !m_state.showsSignedInArea || (isHome && !m_state.showsHome));
}

// What was seen and is closed, for as long as it fades out.
static void keepShown(std::vector<RoutedPage>& pages, const RoutedPagesModel& before)
{
    for (RoutedPage page : before.items()) {
        const bool isOpen = std::ranges::find(pages, page.key, &RoutedPage::key) != pages.end();
        if (std::exchange(page.isShown, false) && !isOpen)
            pages.insert(pages.begin(), page);
    }
}

void AppRouter::show()
{
    m_isShowPending = false;

    std::vector<RoutedPage> dialogs;
    std::map<Navigator, std::vector<RoutedPage>> shown;
    RouterState next;
    next.path = m_pages.back().path;
    const QString location // now, for views may close pages as soon as they are made
        = std::ranges::find_if(m_pages | std::views::reverse, &RoutedPage::isAsked)->path;
    int seen = 0;
    for (RoutedPage page : m_pages | std::views::reverse) {
        if (page.isDialog()) {
            dialogs.insert(dialogs.begin(), page);
            continue;
        }
        page.isShown = seen == 0;
        if (page.isShown)
            next.pagePath = page.path;
        const bool isSignedIn = page.navigator != Navigator::root;
        const bool isHome = page.navigator == Navigator::home;
        next.hasHome |= isHome;
        next.showsSignedInArea |= isSignedIn && page.isShown;
        next.showsHome |= isHome && page.isShown;
        if (seen++ < maxLivePages || page.key == m_pages.front().key
            || m_changed.contains(page.key))
            shown[page.navigator].insert(shown[page.navigator].begin(), page);
    }

    next.hasSignedInArea = !isPublicPage(next.pagePath);
    m_state.isLeaving = next.isLeaving
        = fadesIn(*std::ranges::find_if_not(m_pages | std::views::reverse, &RoutedPage::isDialog));
    if (next.isLeaving) {
        next.hasHome |= m_state.hasHome;
        keepShown(shown[Navigator::root], m_rootPages);
        keepShown(shown[Navigator::authenticatedScopeShell], m_signedInPages);
        keepShown(shown[Navigator::navigationBar], m_navigationBarPages);
        keepShown(shown[Navigator::home], m_homePages);
    }
    next.isFirstPage = m_state.pagePath.isEmpty() || m_state.pagePath == u"/";

    m_rootPages.setItems(shown[Navigator::root]);
    m_signedInPages.setItems(shown[Navigator::authenticatedScopeShell]);
    m_navigationBarPages.setItems(shown[Navigator::navigationBar]);
    m_homePages.setItems(shown[Navigator::home]);
    m_dialogs.setItems(std::move(dialogs));
    if (next != m_state) {
        m_state = next;
        Q_EMIT stateChanged();
    }
    m_location->moveTo(location);
    tellClosedPages();
    if (next.isLeaving)
        m_leaving.start(); // now, for views take long to make
    if (const int key = std::exchange(m_openedAgain, 0))
        Q_EMIT openedAgain(key);
}

void AppRouter::tellClosedPages()
{
    QSet<QString> names;
    for (const RoutedPage& page : m_pages)
        names.insert(page.name);
    const QSet<QString> closed = std::exchange(m_openNames, names) - names;
    for (const QString& name : closed)
        Q_EMIT pageClosed(name);
}
