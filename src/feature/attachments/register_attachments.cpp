/*
 * Registers the attachment services for each user and connects interfaces to their
 * implementations. The factories run when a service is first resolved, and take what they need
 * from the container. Uploads and downloads share one TransferStates and one SessionTransfers, so
 * both report to the same place.
 */
#include "core/api/api_http_client.h"
#include "core/api/register_api.h"
#include "core/di/feature_registration.h"
#include "feature/attachments/domain/link_previews.h"
#include "feature/attachments/infrastructure/drive_downloads.h"
#include "feature/attachments/infrastructure/drive_uploads.h"
#include "feature/attachments/infrastructure/rest_peeks.h"
#include "feature/attachments/infrastructure/stored_peeks.h"

static std::shared_ptr<AttachmentUploadService> uploads(ServiceContainer& services)
{
    const auto drive = apiHttpClient(services, QStringLiteral("attachmentApiClientBaseUrl"),
        ApiHeader::authorization | ApiHeader::accept | ApiHeader::contentLanguage);
    return std::make_shared<DriveUploads>(drive, services.resolve<PendingTexts>(),
        services.resolve<TransferStates>(), services.resolve<Clock>(),
        services.resolve<SessionTransfers>());
}

static std::shared_ptr<AttachmentDownloads> downloads(ServiceContainer& services)
{
    // Passed on as a function, so DriveDownloads can wrap a transport later. It refers to the
    // container, which must therefore outlive it.
    const auto guard = [&services](std::shared_ptr<HttpTransport> transport) {
        return publicTransport(services, std::move(transport));
    };
    return std::make_shared<DriveDownloads>(guard, services.build<GetPeekUseCase>(),
        services.resolve<KnownFolders>(), services.resolve<ExternalUrlOpener>(),
        services.resolve<TransferStates>(), services.resolve<SessionTransfers>());
}

void registerAttachments(FeatureRegistration& feature)
{
    feature.forUser([](RegistrationHelper& user) {
        user.registerLazySingleton<PeeksApiClient>([](ServiceContainer& services) {
            // StoredPeeks wraps the REST client and is itself the registered PeeksApiClient, so
            // users of the interface go through the stored variant.
            const auto service = std::make_shared<RestPeeks>(
                apiHttpClient(services, QStringLiteral("peeks_api_external_key"),
                    ApiHeader::authorization | ApiHeader::accept));
            return std::make_shared<StoredPeeks>(
                service, services.resolve<UserCache>(), services.resolve<Clock>());
        });
        // Types without a factory are built by the container itself.
        user.registerLazySingleton<LinkPreviews>();
        user.registerLazySingleton<SessionTransfers>();
        user.registerLazySingleton<TransferStates>();
        // Registered under the interface, so that callers don't depend on the Drive classes.
        user.registerLazySingleton<AttachmentUploadService>(uploads);
        user.registerLazySingleton<AttachmentDownloads>(downloads);
    });
}
