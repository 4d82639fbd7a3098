#pragma once

#include "core/platform/desktop/external_url_opener.h"

#include <QList>

struct OpenedPages : ExternalUrlOpener {
    bool openExternalUrl(const QUrl& url) override
    {
        opened.append(url);
        return true;
    }
    QList<QUrl> opened;
};
