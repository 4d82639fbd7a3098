/*
 * Supplies the developer pages with data. DevMenuCubit shows how the installation identifies
 * itself; CompressionTestCubit lets the user pick a picture, converts it like an attachment and
 * shows both versions with their sizes. Its path runs from pickPicture through convert to compare,
 * which reads and checks files in the background and returns a complete new state. Failures become
 * texts in the state or lines in the log.
 */
#include "app/gallery/developer_cubits.h"

#include "core/async/background.h"
#include "core/di/service_container.h"
#include "core/messaging/qv_client.h"
#include "core/pictures/image_attachment_converter.h"
#include "core/pictures/picture_reader.h"
#include "core/platform/files/file_picker_service.h"
#include "core/platform/package_information.h"
#include "feature/organization/domain/organization_scheme_repository.h"

using namespace Qt::StringLiterals;

DevMenuCubit::DevMenuCubit(QObject* parent)
    : StateHolder({}, parent)
{
    const auto package = services().resolve<PackageInformation>();
    const auto identities = services().resolve<InstallationIdentityStore>();
    // Version and user agent are known at once, such as "1.2.0+45" for version 1.2.0 and build 45.
    // The installation's id follows when it is loaded, and stays empty if that fails.
    change([&](auto& next) {
        next.version = package->version + u'+' + package->buildNumber;
        next.userAgent = identities->buildUserAgent();
    });
    deliver(identities->loadInstallationIdentity(), this,
        [this](const std::expected<InstallationIdentity, SecureKeyStoreError>& identity) {
            if (identity)
                change([&](auto& next) { next.deviceId = identity->installationId; });
        });
}

QString DevMenuCubit::accessToken()
{
    return services().resolve<QVClient>()->accessToken.value().value_or(QString());
}

void DevMenuCubit::logSchemeTemplates()
{
    // Gets the repository as a parameter instead of capturing it: parameters live in the
    // coroutine's frame, while the lambda itself is gone when this method returns.
    const auto log = [](std::shared_ptr<OrganizationSchemeRepository> schemes) -> Task<> {
        const auto templates = co_await schemes->getSchemeTemplates();
        if (!templates)
            logDebug(u"The templates can't be fetched: "_s
                + QString::fromUtf8(templates.error().error->what()));
        for (const SchemeTemplate& known : templates.value_or(std::vector<SchemeTemplate>()))
            logDebug(u"Template %1 %2"_s.arg(known.id).arg(known.name));
    };
    std::ignore = log(services().resolve<OrganizationSchemeRepository>());
}

void CompressionTestCubit::pickPicture()
{
    if (state().isBusy)
        return;
    // Copied before isBusy is set, so that cancelling the file dialog brings back the previous
    // result and ends the busy state.
    const CompressionTestState before = state();
    change([](auto& next) { next.isBusy = true; });
    const FileFilter filter{u"Pictures"_s, {u"image/jpeg"_s, u"image/png"_s, u"image/webp"_s}};
    deliver(services().resolve<FilePickerService>()->pickFile(u"Compression test"_s, filter), this,
        [this, before](const std::optional<PlatformAbstractFile>& file) {
            if (file)
                convert(*file);
            else
                emit(before);
        });
}

// Returns a URL with which QML can show the picture, and the picture's size in bytes.
static std::pair<QUrl, qint64> shown(const PlatformAbstractFile& file)
{
    const auto content = file.open();
    if (!content)
        return {};
    // A file on disk is shown from its path. Content in memory has no address, so its bytes go
    // into the URL itself.
    if (const auto* path = std::get_if<QString>(&file.content))
        return {QUrl::fromLocalFile(*path), content->size()};
    const QByteArray bytes = content->readAll();
    // The size is that of the bytes, not of the URL: Base64 turns 300 bytes into 400 characters.
    return {
        QUrl(u"data:image/jpeg;base64,"_s + QString::fromLatin1(bytes.toBase64())), bytes.size()};
}

// Returns an error if the picture can't be read, otherwise an empty text. Checked here because the
// converter returns unreadable files unchanged.
static QString errorOf(const PlatformAbstractFile& file)
{
    const auto content = file.open();
    PictureReader reader(content ? content->readAll() : QByteArray(), PictureMaker::user);
    // Decodes the whole picture too, since a file can look readable and still turn out to be
    // damaged. A file that can't be opened is checked as empty data.
    return reader.isReadable() && !reader.read().isNull() ? QString() : reader.errorString();
}

// Exceptions become the state's error, so a result always arrives and ends the busy state. The
// pictures are only set once all steps have succeeded; after an error they stay empty.
static Task<CompressionTestState> compare(PlatformAbstractFile file)
{
    CompressionTestState result;
    try {
        result.error = co_await runInBackground([=] { return errorOf(file); });
        if (!result.error.isEmpty())
            co_return result;
        const PlatformAbstractFile converted = co_await convertImageAttachment(file);
        const auto [original, originalBytes]
            = co_await runInBackground([=] { return shown(file); });
        const auto [smaller, smallerBytes]
            = co_await runInBackground([=] { return shown(converted); });
        result = {.original = original,
            .converted = smaller,
            .originalSize = qreal(originalBytes),
            .convertedSize = qreal(smallerBytes)};
    } catch (const std::exception& error) {
        result.error = QString::fromUtf8(error.what());
    }
    co_return result;
}

void CompressionTestCubit::convert(const PlatformAbstractFile& file)
{
    // The result replaces the whole state, and its isBusy is false, which allows the next picture
    // to be picked.
    deliver(compare(file), this, [this](const CompressionTestState& result) { emit(result); });
}
