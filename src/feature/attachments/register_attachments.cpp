#include "core/api/api_http_client.h"
#include "core/di/feature_registration.h"
#include "core/platform/files/known_folders.h"
#include "feature/attachments/domain/link_previews.h"
#include "feature/attachments/infrastructure/downloaded_pictures.h"
#include "feature/attachments/infrastructure/drive_downloads.h"
#include "feature/attachments/infrastructure/drive_uploads.h"
#include "feature/attachments/infrastructure/rest_peeks.h"
#include "feature/attachments/infrastructure/stored_peeks.h"

static std::shared_ptr<AttachmentUploadService> uploads(ServiceContainer& services)
{
    const auto drive = apiHttpClient(services, QStringLiteral("attachmentApiClientBaseUrl"),
        ApiHeader::authorization | ApiHeader::accept | ApiHeader::contentLanguage);
    return std::make_shared<DriveUploads>(drive, services.resolve<PendingTexts>(),
        services.resolve<TransferNews>(), services.resolve<SessionTransfers>());
}

void registerAttachments(FeatureRegistration& feature)
{
    feature.forUser([](RegistrationHelper& user) {
        user.registerLazySingleton<PreviewStore>([](ServiceContainer& services) {
            const QString path = QStringLiteral("%1/.qv_previews_%2.sqlite")
                                     .arg(services.resolve<KnownFolders>()->cache)
                                     .arg(services.resolve<SignedInUser>()->number);
            return std::make_shared<PreviewStore>(path, services.resolve<DatabasePasswordStore>());
        });
        user.registerLazySingleton<PeeksApiClient>([](ServiceContainer& services) {
            const auto service = std::make_shared<RestPeeks>(
                apiHttpClient(services, QStringLiteral("peeks_api_external_key"),
                    ApiHeader::authorization | ApiHeader::accept));
            return std::make_shared<StoredPeeks>(
                service, services.resolve<PreviewStore>(), services.resolve<Clock>());
        });
        user.registerLazySingleton<MessagePictures, DownloadedPictures>();
        user.registerLazySingleton<LinkPreviews>();
        user.registerLazySingleton<SessionTransfers>();
        user.registerLazySingleton<TransferNews>();
        user.registerLazySingleton<AttachmentUploadService>(uploads);
        user.registerLazySingleton<AttachmentDownloads, DriveDownloads>();
    });
}
