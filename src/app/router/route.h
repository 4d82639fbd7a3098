#pragma once

#include "app/router/location.h"

#include <QVariantMap>

#ifndef Q_MOC_RUN
#include <cstdint>
#include <functional>
#include <optional>
#include <vector>
#endif

// The frames that pages stand in, from the window inwards.
enum class Navigator : std::uint8_t { root, authenticatedScopeShell, navigationBar, home };

enum class Presentation : std::uint8_t {
    page, // in the place of the page before
    fadingPage, // the same, growing and fading in
    dialog, // over the current page, whatever that is
    unaskedDialog, // the same, but it leaves the keyboard where it is
    lastingDialog, // a dialog that only its buttons close; pages open below it
    sheet, // a dialog at the bottom of the window
};

// What a location says.
struct RouteState {
    QMap<QString, QString> parameters; // of the path
    QMap<QString, QString> query;
};

// What a view gets besides the properties that its opener names; nothing when the location makes no
// sense.
using RouteInputs = std::function<std::optional<QVariantMap>(const RouteState&)>;

// What phones show in place of a route's view, and how.
struct PhoneView {
    QString view;
    Presentation presentation = Presentation::fadingPage;
    Navigator navigator = Navigator::authenticatedScopeShell; // over all of the window
};

struct Route {
    QString name;
    QString path; // in full; a segment that begins with ":" is a parameter
    Navigator navigator = Navigator::root;
    Presentation presentation = Presentation::page;
    QString view = {}; // below the program's QML modules
    RouteInputs inputs = {};
    PhoneView onPhones = {}; // without a view they show the same
    QString fallback = {}; // shown when the view misses a property, if not the common one
    bool refusesLinks = false; // it acts at once, or belongs to another moment
    bool opensOverForms = false; // a call: whoever is there waits for no answer

    bool isDialog() const { return presentation >= Presentation::dialog; }

    // Anybody can make somebody open a link: it may show something, but do nothing.
    bool opensFromLinks() const { return !isDialog() && !refusesLinks; }
};

struct RouteMatch {
    const Route* route;
    RouteState state;
    QString path; // of this route, without the query
};

// The page at a location, after the pages that its path is nested in. Empty for no route.
std::vector<RouteMatch> matchRoutes(const std::vector<Route>& routes, const QString& location);
