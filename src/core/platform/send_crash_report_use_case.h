#pragma once

#include "core/platform/desktop/external_url_opener.h"

#include <memory>

// Opens a mail draft with the error.
struct SendCrashReportUseCase {
    std::shared_ptr<ExternalUrlOpener> mail;

    void operator()(const QString& error) const
    {
        const QByteArray body = QUrl::toPercentEncoding(QStringLiteral("Error: ") + error);
        mail->openExternalUrl(
            QUrl::fromEncoded("mailto:?subject=Crash%20report&body=" + body, QUrl::StrictMode));
    }
};
