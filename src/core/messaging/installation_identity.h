#pragma once

#include "core/platform/device_info_source.h"
#include "core/platform/package_information.h"
#include "core/platform/stores/secure_key_store.h"

// Tells the services this installation of the program from others.
struct InstallationIdentity {
    QString installationId;
    QString uid; // of the machine; empty when it has none

    bool operator==(const InstallationIdentity&) const = default;
};

class InstallationIdentityStore : public KeptAlive {
public:
    InstallationIdentityStore(std::shared_ptr<SecureKeyStore> secrets,
        std::shared_ptr<PackageInformation> package, std::shared_ptr<DeviceInfoSource> device);

    // Made at the first call and the same ever after.
    Task<std::expected<InstallationIdentity, SecureKeyStoreError>> loadInstallationIdentity();

    // The uid of a new identity, for who can do without storing it.
    QString machineUid() const;

    // The next call makes a new one.
    Task<> resetInstallationIdentity();

    // How the program introduces itself, with its version and the system's.
    QString buildUserAgent() const;

private:
    Task<std::expected<QString, SecureKeyStoreError>> readOrMake(
        QString key, std::function<QString()> make);

    std::shared_ptr<SecureKeyStore> m_secrets;
    std::shared_ptr<PackageInformation> m_package;
    std::shared_ptr<DeviceInfoSource> m_device;
    std::optional<InstallationIdentity> m_loaded;
};
