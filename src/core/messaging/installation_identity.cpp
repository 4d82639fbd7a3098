#include "core/messaging/installation_identity.h"

#include <QDateTime>
#include <QMessageAuthenticationCode>
#include <QRandomGenerator>
#include <QUuid>

static const QString installationIdKey = QStringLiteral("qv_installation_id");
static const QString uidKey = QStringLiteral("qv_uid");

InstallationIdentityStore::InstallationIdentityStore(std::shared_ptr<SecureKeyStore> secrets,
    std::shared_ptr<PackageInformation> package, std::shared_ptr<DeviceInfoSource> device)
    : m_secrets(std::move(secrets))
    , m_package(std::move(package))
    , m_device(std::move(device))
{
}

// Returns a UUID of version 1 with a random number instead of the MAC address.
static QString timeBasedUuid()
{
    constexpr qint64 uuidEpoch = -12'219'292'800'000; // 15 October 1582, in milliseconds
    auto& random = *QRandomGenerator::system();
    const quint64 ticks
        = (QDateTime::currentMSecsSinceEpoch() - uuidEpoch) * 10'000 + random.bounded(10'000);
    const quint16 sequence = random.bounded(0x4000) | 0x8000;
    const quint64 node = random.generate64();
    const auto byte = [=](int index) { return static_cast<uchar>(node >> (8 * index)); };
    return QUuid(static_cast<quint32>(ticks), static_cast<quint16>(ticks >> 32),
        static_cast<quint16>(ticks >> 48 & 0x0FFF) | 0x1000, static_cast<uchar>(sequence >> 8),
        static_cast<uchar>(sequence), byte(0) | 1, byte(1), byte(2), byte(3), byte(4), byte(5))
        .toString(QUuid::WithoutBraces);
}

// The machine id must not leave the computer. The servers get a hash, from which it can't be
// restored.
static QString hashedMachineId(const QString& machineId)
{
    if (machineId.isEmpty())
        return {};
    const QByteArray hash = QMessageAuthenticationCode::hash(
        "Orvo device uid", machineId.toUtf8(), QCryptographicHash::Sha256);
    return QString::fromLatin1(hash.first(16).toHex());
}

static QString normalised(QString text)
{
    return text.remove(u'-').remove(u'\r').remove(u'\n').trimmed();
}

Task<std::expected<InstallationIdentity, SecureKeyStoreError>>
InstallationIdentityStore::loadInstallationIdentity()
{
    if (m_loaded)
        co_return *m_loaded;
    auto reading = readOrMake(uidKey, [this] { return machineUid(); });
    const auto installationId = co_await readOrMake(installationIdKey, timeBasedUuid);
    const auto uid = co_await reading;
    if (!installationId)
        co_return std::unexpected(installationId.error());
    if (!uid)
        co_return std::unexpected(uid.error());
    m_loaded = {normalised(*installationId), normalised(*uid)};
    co_return *m_loaded;
}

QString InstallationIdentityStore::machineUid() const
{
    return hashedMachineId(m_device->machineId);
}

Task<> InstallationIdentityStore::resetInstallationIdentity()
{
    m_loaded.reset();
    co_await m_secrets->remove(installationIdKey);
    co_await m_secrets->remove(uidKey);
}

Task<std::expected<QString, SecureKeyStoreError>> InstallationIdentityStore::readOrMake(
    QString key, std::function<QString()> make)
{
    const auto stored = co_await m_secrets->read(key);
    if (!stored)
        co_return std::unexpected(stored.error());
    if (*stored)
        co_return **stored;
    const QString made = make();
    const auto written = co_await m_secrets->write(key, made);
    if (!written)
        co_return std::unexpected(written.error());
    co_return made;
}

QString InstallationIdentityStore::buildUserAgent() const
{
    return QStringLiteral("QV-Virdan/%1.%2 (OS;%3;%4.%5)")
        .arg(m_package->version, m_package->buildNumber, m_device->systemName)
        .arg(m_device->majorVersion)
        .arg(m_device->minorVersion);
}
