#pragma once

#include "app/router/route.h"
#include "core/ui/lists/keyed_list_model.h"

#include <QUrl>

// An open page or dialog.
struct RoutedPage {
    Q_GADGET
    Q_PROPERTY(int key MEMBER key)
    Q_PROPERTY(QUrl view MEMBER view)
    Q_PROPERTY(QVariantMap inputs MEMBER inputs)
    Q_PROPERTY(QUrl fallback MEMBER fallback)
    Q_PROPERTY(bool hasChanges MEMBER hasChanges)
    Q_PROPERTY(bool isFading READ isFading)
    Q_PROPERTY(bool isRequested READ isRequested)
    Q_PROPERTY(bool isSheet READ isSheet)
    Q_PROPERTY(bool closesByButtonOnly READ closesByButtonOnly)
    Q_PROPERTY(bool isShown MEMBER isShown)

public:
    bool isDialog() const { return route->isDialog(); }
    bool isRequested() const { return route->presentation != Presentation::unrequestedDialog; }
    bool isSheet() const { return route->presentation == Presentation::sheet; }
    bool isFading() const { return route->presentation == Presentation::fadingPage; }
    bool closesByButtonOnly() const { return route->presentation == Presentation::lastingDialog; }

    // Whether both show the same contents.
    bool isSame(const RoutedPage& other) const
    {
        return path == other.path && inputs == other.inputs;
    }

    const Route* route = &noRoute;
    QString path = {};
    QUrl view = {};
    QVariantMap inputs = {}; // values of the view's properties
    QUrl fallback = {}; // shown if a required property is missing
    int key = 0;
    bool hasChanges = false; // unsaved changes
    bool isShown = false; // false while another page covers it

    bool operator==(const RoutedPage&) const = default;

private:
    static const Route noRoute; // for locations without a route
};

using RoutedPagesModel = KeyedListModel<RoutedPage, &RoutedPage::key>;

// The page or dialog of a matching route. `attached` contains values for its view's properties.
RoutedPage pageAt(const RouteMatch& match, const QVariantMap& attached = {});

// The page for a location without a route.
RoutedPage missingPage(const QString& path);
