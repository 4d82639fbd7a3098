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
    Q_PROPERTY(bool isFading READ isFading)
    Q_PROPERTY(bool isAsked READ isAsked)
    Q_PROPERTY(bool isSheet READ isSheet)
    Q_PROPERTY(bool isShown MEMBER isShown)

public:
    bool isDialog() const { return presentation >= Presentation::dialog; }
    bool isAsked() const { return presentation != Presentation::unaskedDialog; }
    bool isSheet() const { return presentation == Presentation::sheet; }
    bool isFading() const { return presentation == Presentation::fadingPage; }

    int key = 0;
    QString name = {}; // of its route
    QString path = {};
    QUrl view = {};
    QVariantMap inputs = {}; // values of the view's properties
    QUrl fallback = {}; // for a view that misses some of them
    Navigator navigator = Navigator::root;
    Presentation presentation = Presentation::page;
    bool isShown = false; // false while another page covers it

    bool operator==(const RoutedPage&) const = default;
};

using RoutedPagesModel = KeyedListModel<RoutedPage, &RoutedPage::key>;

// Which frames stand around the pages, and which of them are seen.
struct RouterState {
    Q_GADGET
    Q_PROPERTY(QString path MEMBER path)
    Q_PROPERTY(QString pagePath MEMBER pagePath)
    Q_PROPERTY(bool isFirstPage MEMBER isFirstPage)
    Q_PROPERTY(bool isLeaving MEMBER isLeaving)
    Q_PROPERTY(bool hasSignedInArea MEMBER hasSignedInArea)
    Q_PROPERTY(bool showsSignedInArea MEMBER showsSignedInArea)
    Q_PROPERTY(bool hasHome MEMBER hasHome)
    Q_PROPERTY(bool showsHome MEMBER showsHome)

public:
    QString path; // of the page or dialog on top
    QString pagePath; // of the page on top
    bool isFirstPage = false; // until then there was the logo
    bool isLeaving = false; // what was seen fades out
    bool hasSignedInArea = false; // what follows the session lives there, whatever is shown
    bool showsSignedInArea = false;
    bool hasHome = false;
    bool showsHome = false;

    bool operator==(const RouterState&) const = default;
};
