#pragma once

#include <QUrl>

// Opens web pages in the browser and mail drafts in the mail program, nothing else.
class ExternalUrlOpener {
public:
    virtual ~ExternalUrlOpener() = default;

    // False when nothing was opened.
    virtual bool openExternalUrl(const QUrl& url) = 0;
};
