#pragma once

#include "core/platform/desktop/external_url_opener.h"

#include <QList>

struct OpenedPages : ExternalUrlOpener {
    bool openExternalUrl(const QUrl& url) override
    {
        if (!isMissing)
            opened.append(url);
        return !isMissing;
    }
    bool isMissing = false; // there is no program that opens URLs
    QList<QUrl> opened;
};
