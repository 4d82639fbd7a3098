/*
 * Takes the program's version as its state when it is built, and passes the address of an
 * information page to the service that opens links.
 */
#include "feature/settings/presentation/about_page_cubit.h"

#include "core/di/service_container.h"
#include "core/platform/desktop/external_url_opener.h"
#include "core/platform/package_information.h"
#include "core/platform/web_pages.h"

AboutPageCubit::AboutPageCubit(QObject* parent)
    : StateHolder(services().resolve<PackageInformation>()->version, parent)
{
}

void AboutPageCubit::openBusinessInfoPage()
{
    services().resolve<ExternalUrlOpener>()->openExternalUrl(
        servicePage(QStringLiteral("/info/qv-app-dla-firm/")));
}
