/*
 * Builds the addresses of the services from a table and the deployment's hosts, and registers each
 * under the name by which other code asks for it. The environment decides the host, the scheme and
 * whether the service's key becomes a folder. In "test", the deployment's hosts aren't looked up
 * for addresses, so it may be empty there.
 */
#include "app/config/named_constants.h"

#include <stdexcept>

using namespace Qt::StringLiterals;

namespace {

// The loop in registerNamedConstants unpacks these members by position. As all have the same type,
// the compiler wouldn't notice a changed order.
struct ServiceAddress {
    const char* name;
    const char* host;
    const char* path = "";
    // Without the "s" for a secure connection, which is added outside of "test": "http" becomes
    // "https" and "ws" becomes "wss".
    const char* scheme = "http";
};

constexpr ServiceAddress addresses[]{
    {"liveKitWebSocketUrl", "calls", "", "ws"},
    {"qvWalletProfileApiClientBaseUrl", "wallet", "/api/unauth/moneybox/status/qv"},
    {"organizationUserUnauthorizedApiClient", "login"},
    {"registrationApiClientBaseUrl", "login"},
    {"userChannelsApiClientBaseUrl", "login"},
    {"twoFactorAuthenticationApiClientBaseUrl", "deviceVerification"},
    {"peeks_api_external_key", "peeks"},
    {"peeks_api_internal_key", "peeksInternal"},
    {"lastConversationApiClientBaseUrl", "lastConversations"},
    {"conversationApiClientBaseUrl", "conversations"},
    {"attachmentApiClientBaseUrl", "drive"},
    {"avatar_api_external_key", "avatarUpload"},
    {"accountSettingsBaseUrl", "accountSettings"},
    {"contactApiClientBaseUrl", "contacts"},
    {"notificationsApiClientBaseUrl", "notifications"},
    {"invitationsApiClientBaseUrl", "invitations"},
    {"keysteadApiClientBaseUrl", "persons"},
    {"dictionaryApiClientBaseUrl", "dictionaries", "/dictionaries/lang,{language}"},
    {"qvregApiClientBaseUrl", "registration"},
    {"organizationInfoApiBaseUrl", "registration"},
    {"qvWalletQRCodeBaseUrl", "bankInformation", "/wallet/qrcode"},
    {"organizationApiClientBaseUrl", "web", "/api/ravn"},
    {"meetingApiClientBaseUrl", "web", "/api/tarnhelm/v1"},
};

} // namespace

QString testBackend()
{
    return qEnvironmentVariable("ORVO_TEST_BACKEND", u"127.0.0.1:8700"_s);
}

void registerNamedConstants(
    RegistrationHelper& helper, Environment environment, const Deployment& deployment)
{
    // Takes the key by value, because the release candidate replaces it.
    const auto host = [&](QString key) {
        if (environment == Environment::test)
            return testBackend();
        if (environment == Environment::rc && key == u"web")
            key = u"webRc"_s; // all other services are the same as in production
        const QString found = deployment.hosts.value(key);
        if (found.isEmpty())
            throw std::invalid_argument("the settings file lacks the host " + key.toStdString());
        return found;
    };

    const bool isTest = environment == Environment::test;
    for (const auto& [name, key, path, scheme] : addresses) {
        const QString folder = isTest ? u'/' + QString::fromLatin1(key) : QString();
        const QString secure = isTest ? QString() : u"s"_s;
        helper.registerConstant(QString::fromLatin1(name),
            QString::fromLatin1(scheme) + secure + u"://"_s + host(QString::fromLatin1(key))
                + folder + QString::fromLatin1(path));
    }
    helper.registerConstant(u"avatarBaseUrl"_s, host(u"avatars"_s));
    helper.registerConstant(u"fetchQRCodeUrl"_s, isTest ? u"/{id}/logo"_s : u"/{id}"_s);
    // Includes hosts that this environment doesn't use, such as the one of "web" in a release
    // candidate. Their order is arbitrary, since they come from a hash.
    helper.registerConstant(u"ownHosts"_s, QStringList(deployment.hosts.values()));
    helper.registerConstant(u"discoveryHost"_s, host(u"discovery"_s));
}
