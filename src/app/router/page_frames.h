#pragma once

#include "app/router/open_pages.h"

#include <QtQml/qqmlregistration.h>

#ifndef Q_MOC_RUN
#include <map>
#endif

// Which frames exist around the pages, and which of them are visible.
struct RouterState {
    Q_GADGET
    QML_VALUE_TYPE(routerState)
    Q_PROPERTY(QString path MEMBER path)
    Q_PROPERTY(QString pagePath MEMBER pagePath)
    Q_PROPERTY(bool isFirstPage MEMBER isFirstPage)
    Q_PROPERTY(bool isFadingOut MEMBER isFadingOut)
    Q_PROPERTY(bool hasSignedInArea MEMBER hasSignedInArea)
    Q_PROPERTY(bool showsSignedInArea MEMBER showsSignedInArea)
    Q_PROPERTY(bool hasHome MEMBER hasHome)
    Q_PROPERTY(bool showsHome MEMBER showsHome)

public:
    QString path; // of the page or dialog on top
    QString pagePath; // of the page on top
    bool isFirstPage = false; // replaces the logo that was shown at the start
    bool isFadingOut = false; // closed pages are fading out
    bool hasSignedInArea = false; // the frame of pages that need a session exists
    bool showsSignedInArea = false;
    bool hasHome = false;
    bool showsHome = false;

    bool operator==(const RouterState&) const = default;
};

// The contents of the window's frames.
struct PageFrames {
    RouterState state;
    std::map<Navigator, std::vector<RoutedPage>> pages; // by frame
    std::vector<RoutedPage> dialogs;
};

PageFrames nextFrames(const PageFrames& before, const OpenPages& open);
