#pragma once

#include "app/router/location.h"

#include <QVariantMap>

#ifndef Q_MOC_RUN
#include <cstdint>
#include <functional>
#include <optional>
#include <vector>
#endif

// The frames around the pages, from the outermost to the innermost.
enum class Navigator : std::uint8_t { root, authenticatedScopeShell, navigationBar, home };

enum class Presentation : std::uint8_t {
    page, // replaces the page before it
    fadingPage, // like `page`, but grows and fades in
    dialog, // over the current page
    unrequestedDialog, // a dialog that the user hasn't requested; doesn't take the focus
    lastingDialog, // a dialog that only its buttons close; new pages open below it
    sheet, // a dialog at the bottom of the window
};

// The values in a location.
struct RouteState {
    QMap<QString, QString> parameters; // of the path
    QMap<QString, QString> query;
};

// Returns the properties that a view gets from its location or from other features. Null if the
// location is invalid.
using RouteInputs = std::function<std::optional<QVariantMap>(const RouteState&)>;

// Replaces a route's view on phones.
struct PhoneView {
    QString view;
    Presentation presentation = Presentation::fadingPage;
    Navigator navigator = Navigator::authenticatedScopeShell; // covers the whole window
};

struct Route {
    QString name;
    QString path; // the complete path; a segment that begins with ":" is a parameter
    Navigator navigator = Navigator::root;
    Presentation presentation = Presentation::page;
    QString view = {}; // the QML module and the name, such as "Chat/ChatPage"
    RouteInputs inputs = {};
    PhoneView onPhones = {}; // without a view, phones show the desktop's view
    QString fallback = {}; // shown if a required property is missing; empty: the usual fallback
    bool refusesLinks = false; // for pages that act at once or need a previous step
    bool opensOverForms = false; // for calls: opens above unsaved changes without asking

    bool isDialog() const { return presentation >= Presentation::dialog; }

    // Anyone can send the user a link, so links may show a page but must not change anything.
    bool opensFromLinks() const { return !isDialog() && !refusesLinks; }
};

struct RouteMatch {
    const Route* route;
    RouteState state;
    QString path; // of this route, without the query
};

// Returns the page at a location, preceded by the pages that its path is nested in. Empty if no
// route matches.
std::vector<RouteMatch> matchRoutes(const std::vector<Route>& routes, const QString& location);
