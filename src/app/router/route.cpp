/*
 * Finds the chain of pages that a location opens. A route matches if its path equals the first
 * segments of the location, with parameters accepting any segment, and the chain counts only if
 * its longest match covers the whole location.
 */
#include "app/router/route.h"

#include <algorithm>

// The path's parameters, or null if `segments` don't begin with `path`.
static std::optional<QMap<QString, QString>> parametersOf(
    const QStringList& path, const QStringList& segments)
{
    if (path.size() > segments.size())
        return std::nullopt;
    QMap<QString, QString> parameters;
    for (qsizetype i = 0; i < path.size(); ++i) {
        if (path[i].startsWith(u':'))
            parameters.insert(path[i].mid(1), segments[i]);
        else if (path[i] != segments[i])
            return std::nullopt;
    }
    return parameters;
}

std::vector<RouteMatch> matchRoutes(const std::vector<Route>& routes, const QString& location)
{
    const Location target = parseLocation(location);
    std::vector<RouteMatch> matches;
    for (const Route& route : routes) {
        const QStringList path = parseLocation(route.path).segments;
        if (path.isEmpty() && !target.segments.isEmpty())
            continue; // no other pages are nested in the start page
        if (const auto parameters = parametersOf(path, target.segments)) {
            // Points into `routes`, which must outlive the matches and stay unmodified.
            matches.push_back({&route, {*parameters, target.query},
                pathOf({target.segments.first(path.size()), {}})});
        }
    }
    // Slashes inside values are encoded, so their number is the nesting depth.
    std::ranges::sort(matches, {}, [](const RouteMatch& m) { return m.path.count(u'/'); });
    // "/conversations/unknown" may match "/conversations", but that path is shorter than the
    // target, so the result is empty.
    const bool isRoute = !matches.empty() && matches.back().path == pathOf(target);
    return isRoute ? matches : std::vector<RouteMatch>();
}
