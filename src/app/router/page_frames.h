#pragma once

#include "app/router/open_pages.h"

#ifndef Q_MOC_RUN
#include <map>
#endif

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

// How the window shows what is open.
struct PageFrames {
    RouterState state;
    std::map<Navigator, std::vector<RoutedPage>> pages; // of each frame
    std::vector<RoutedPage> dialogs;
};

PageFrames nextFrames(const PageFrames& before, const OpenPages& open);
