#include "app/router/routed_page.h"

using namespace Qt::StringLiterals;

const Route RoutedPage::noRoute;

// `view` is a path below the folder of the program's QML modules.
static QUrl viewUrl(const QString& view)
{
    return QUrl(u"qrc:/qt/qml/Orvo/"_s + view + u".qml"_s);
}

RoutedPage pageAt(const RouteMatch& match, const QVariantMap& attached)
{
    const Route& route = *match.route;
    RoutedPage page{.route = match.route, .path = match.path};
    const QString common = route.isDialog() ? u"Shell/DialogFallback"_s : u"Shell/PageFallback"_s;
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

RoutedPage missingPage(const QString& path)
{
    return {.path = path, .view = viewUrl(u"Shell/PageFallback"_s)};
}
