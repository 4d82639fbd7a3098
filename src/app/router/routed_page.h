#pragma once

#include "app/router/route.h"
#include "core/ui/lists/keyed_list_model.h"

#include <QUrl>

// A page or dialog that is open.
struct RoutedPage {
    Q_GADGET
    Q_PROPERTY(int key MEMBER key)
    Q_PROPERTY(QUrl view MEMBER view)
    Q_PROPERTY(QVariantMap inputs MEMBER inputs)
    Q_PROPERTY(QUrl fallback MEMBER fallback)
    Q_PROPERTY(bool hasChanges MEMBER hasChanges)
    Q_PROPERTY(bool isFading READ isFading)
    Q_PROPERTY(bool isAsked READ isAsked)
    Q_PROPERTY(bool isSheet READ isSheet)
    Q_PROPERTY(bool closesByButtonOnly READ closesByButtonOnly)
    Q_PROPERTY(bool isShown MEMBER isShown)

public:
    bool isDialog() const { return route->isDialog(); }
    bool isAsked() const { return route->presentation != Presentation::unaskedDialog; }
    bool isSheet() const { return route->presentation == Presentation::sheet; }
    bool isFading() const { return route->presentation == Presentation::fadingPage; }
    bool closesByButtonOnly() const { return route->presentation == Presentation::lastingDialog; }

    // Whether it would show the same.
    bool isSame(const RoutedPage& other) const
    {
        return path == other.path && inputs == other.inputs;
    }

    const Route* route = &noRoute;
    QString path = {};
    QUrl view = {};
    QVariantMap inputs = {}; // values of the view's properties
    QUrl fallback = {}; // for a view that misses some of them
    int key = 0;
    bool hasChanges = false; // that aren't saved
    bool isShown = false; // false while a page covers it

    bool operator==(const RoutedPage&) const = default;

private:
    static const Route noRoute; // of a location that names no page
};

using RoutedPagesModel = KeyedListModel<RoutedPage, &RoutedPage::key>;

// What opens at the end of a route. `attached` are values for properties of its view.
RoutedPage pageAt(const RouteMatch& match, const QVariantMap& attached = {});

// What stands for a location that names no page.
RoutedPage missingPage(const QString& path);
