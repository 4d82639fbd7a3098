#pragma once

#include <QUrl>

// Opens web pages, files on servers and mail drafts in their programs, nothing else.
class ExternalUrlOpener {
public:
    virtual ~ExternalUrlOpener() = default;

    // False when nothing was opened.
    virtual bool openExternalUrl(const QUrl& url) = 0;
};
