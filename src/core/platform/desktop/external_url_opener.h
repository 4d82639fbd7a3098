#pragma once

#include <QUrl>

// Opens web pages, files on FTP servers and mail drafts in the desktop's programs. Refuses other
// URLs.
class ExternalUrlOpener {
public:
    virtual ~ExternalUrlOpener() = default;

    // Returns false if the URL wasn't opened.
    virtual bool openExternalUrl(const QUrl& url) = 0;
};
