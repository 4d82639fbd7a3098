/*
 * Opens fixed pages in the browser: the callers give only a path, productPage() makes the URL, and
 * the ExternalUrlOpener service opens it.
 */
#include "core/ui/forms/consent_pages.h"

#include "core/di/service_container.h"
#include "core/platform/desktop/external_url_opener.h"
#include "core/platform/web_pages.h"

static void openPage(const QString& path)
{
    services().resolve<ExternalUrlOpener>()->openExternalUrl(productPage(path));
}

void ConsentPages::openTermsPage()
{
    openPage(QStringLiteral("/pl/info/regulamin/"));
}

void ConsentPages::openPrivacyPolicyPage()
{
    openPage(QStringLiteral("/pl/info/polityka-prywatnosci/"));
}
