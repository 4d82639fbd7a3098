#pragma once

#include "core/platform/device_info_source.h"
#include "core/platform/package_information.h"
#include "core/platform/stores/secure_key_store.h"

// Identifies this installation of the program to the servers.
struct InstallationIdentity {
    QString installationId;
    QString uid; // a hash of the machine id; empty if the machine has none

    bool operator==(const InstallationIdentity&) const = default;
};

class InstallationIdentityStore : public KeptAlive {
public:
    InstallationIdentityStore(std::shared_ptr<SecureKeyStore> secrets,
        std::shared_ptr<PackageInformation> package, std::shared_ptr<DeviceInfoSource> device);

    // Creates and stores the identity at the first call. Later calls return the same one.
    Task<std::expected<InstallationIdentity, SecureKeyStoreError>> loadInstallationIdentity();

    // Returns the uid of a new identity without using the key store.
    QString machineUid() const;

    // Deletes the stored identity, so that the next call of loadInstallationIdentity() creates one.
    Task<> resetInstallationIdentity();

    // Contains the versions of the program and of the operating system.
    QString buildUserAgent() const;

private:
    Task<std::expected<QString, SecureKeyStoreError>> readOrMake(
        QString key, std::function<QString()> make);

    std::shared_ptr<SecureKeyStore> m_secrets;
    std::shared_ptr<PackageInformation> m_package;
    std::shared_ptr<DeviceInfoSource> m_device;
    std::optional<InstallationIdentity> m_loaded;
};
