#pragma once

#include "core/database/session/session_database.h"
#include "core/di/feature_registration.h"
#include "core/messaging/installation_identity.h"
#include "core/platform/desktop/toast_notification_service.h"
#include "core/platform/files/known_folders.h"
#include "core/ui/l10n/register_l10n.h"
#include "fakes/fake_clock.h"
#include "fakes/fake_http_transport.h"
#include "fakes/fake_push_messaging.h"
#include "fakes/fake_qv_client.h"
#include "fakes/fake_reconnection.h"
#include "fakes/memory_stores.h"
#include "fakes/opened_pages.h"

#include <QTemporaryDir>

void registerAuthentication(FeatureRegistration& feature);

// Registers the services that pages need before the sign-in. The test controls the servers, the
// storage and the clock.
class SignedOutServices {
public:
    SignedOutServices()
    {
        registerFake<QVClient>(client);
        registerFake<HttpTransport>(http);
        registerFake<PreferencesStore>(preferences);
        registerFake<SecureKeyStore>(secrets);
        registerFake<Clock>(clock);
        registerFake<ExternalUrlOpener>(pages);
        registerFake<PushMessaging>(push);
        registerFake<NetworkReachabilityChecker>(std::make_shared<FakeNetwork>());
        registerFake<ApiAuthorization>(std::make_shared<FakeApiAuthorization>());
        registerFake(std::make_shared<PackageInformation>());
        registerFake(std::make_shared<DeviceInfoSource>());
        registerFake(std::make_shared<KnownFolders>(KnownFolders{.support = m_folder.path()}));
        helper.registerLazySingleton<JsonWorkerPool>();
        helper.registerLazySingleton<LastMessageIdStore>();
        helper.registerLazySingleton<DatabasePasswordStore>();
        helper.registerLazySingleton<UserDatabases>();
        helper.registerLazySingleton<ToastNotificationService>();
        helper.registerLazySingleton<InstallationIdentityStore>();
        for (const char* service :
            {"twoFactorAuthenticationApiClientBaseUrl", "organizationApiClientBaseUrl",
                "organizationUserUnauthorizedApiClient", "registrationApiClientBaseUrl",
                "keysteadApiClientBaseUrl", "dictionaryApiClientBaseUrl"}) {
            helper.registerConstant<QString>(
                QString::fromLatin1(service), QStringLiteral("http://service.test"));
        }
        registerL10n(helper);
        registerAuthentication(feature);
    }
    ~SignedOutServices() { services().clear(); }
    Q_DISABLE_COPY_MOVE(SignedOutServices)

    // The next requests fail with `details` in the format of the services.
    void refuse(const QByteArray& details)
    {
        http->reply = HttpReply{.status = 400, .body = R"({"result": {)" + details + "}}"};
    }

    void accept(const QByteArray& result = {})
    {
        http->reply = HttpReply{.status = 200, .body = R"({"result": {)" + result + "}}"};
    }

    RegistrationHelper helper{services(), Environment::test};
    UserRegistrations users;
    FeatureRegistration feature{helper, users};
    std::shared_ptr<FakeQVClient> client = std::make_shared<FakeQVClient>();
    std::shared_ptr<FakeHttpTransport> http = std::make_shared<FakeHttpTransport>();
    std::shared_ptr<MemoryPreferencesStore> preferences
        = std::make_shared<MemoryPreferencesStore>();
    std::shared_ptr<MemoryKeyStore> secrets = std::make_shared<MemoryKeyStore>();
    std::shared_ptr<FakeClock> clock = std::make_shared<FakeClock>();
    std::shared_ptr<FakePushMessaging> push = std::make_shared<FakePushMessaging>();
    std::shared_ptr<OpenedPages> pages = std::make_shared<OpenedPages>();

private:
    template <class T>
    void registerFake(std::shared_ptr<T> fake)
    {
        helper.registerLazySingleton<T>([fake](ServiceContainer&) { return fake; });
    }

    QTemporaryDir m_folder;
};
