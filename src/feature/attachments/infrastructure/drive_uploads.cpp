#include "feature/attachments/infrastructure/drive_uploads.h"

#include "core/api/file_transfers.h"
#include "core/api/settled.h"
#include "core/log/log.h"
#include "core/pictures/image_attachment_converter.h"

#include <QFileInfo>

using namespace Qt::StringLiterals;
using namespace std::chrono_literals;

static constexpr int filesOfAFolderAtOnce = 3;

namespace {

// The road of one request that has a file as its body.
class FileRoad : public HttpTransport {
public:
    FileRoad(PlatformAbstractFile file, std::stop_token end)
        : m_file(std::move(file))
        , m_end(std::move(end))
    {
    }

    Task<std::optional<HttpReply>> send(HttpRequest request) override
    {
        return uploadFile(std::move(request), [file = m_file] { return file.open(); }, m_end);
    }

private:
    PlatformAbstractFile m_file;
    std::stop_token m_end;
};

} // namespace

// What the drive says in a header of its reply.
static ApiResult<QByteArray> headerOf(const ApiResult<HttpReply>& reply, const QByteArray& name)
{
    if (!reply)
        return reply.error();
    if (const auto result = decodeResultBody(ignoreResult, reply->body); !result)
        return result.error();
    const auto value = reply->header(name);
    if (!value)
        return UnreadableReplyFailure(u"there is no header "_s + QString::fromLatin1(name));
    return *value;
}

DriveUploads::DriveUploads(ApiHttpClient drive, std::shared_ptr<PendingTexts> texts,
    std::shared_ptr<TransferNews> news, std::shared_ptr<Clock> clock,
    const std::shared_ptr<SessionTransfers>& session)
    : m_drive(std::move(drive))
    , m_texts(std::move(texts))
    , m_news(std::move(news))
    , m_clock(std::move(clock))
    , m_end(session->token())
{
}

void DriveUploads::uploadAndSendAttachment(
    const PlatformAbstractFile& file, const Interlocutor& chat)
{
    std::ignore = send(file, chat);
}

Task<> DriveUploads::send(PlatformAbstractFile file, Interlocutor chat)
{
    m_news->change(chat, [](TransferState& news) { ++news.uploads; });
    const auto own = m_uploads.insert(m_uploads.end(), {chat});
    const ApiResult<QString> link = co_await settled(upload(file), "Upload failed");
    if (m_end.stop_requested())
        co_return;
    if (link) {
        own->link = *link;
        own->patience = m_clock->after(30s, [=, this] { sendReady(chat, &*own); });
    } else {
        m_uploads.erase(own);
        m_news->change(chat, [](TransferState& news) {
            --news.uploads;
            news.hasFailedUpload = true;
        });
    }
    sendReady(chat);
}

// Those that wait for nobody, and all up to one that has waited long enough.
void DriveUploads::sendReady(const Interlocutor& chat, const Upload* impatient)
{
    for (auto next = m_uploads.begin(); next != m_uploads.end();) {
        const auto upload = next++;
        if (upload->chat != chat)
            continue;
        if (upload->link.isEmpty()) {
            if (!impatient)
                return;
            continue;
        }
        m_texts->sendTextMessage(chat, upload->link);
        m_news->change(chat, [](TransferState& news) { --news.uploads; });
        if (&*upload == impatient)
            next = m_uploads.end();
        m_uploads.erase(upload);
    }
}

// Pictures are in memory on their way, so that a hundred must not go at once. Those of one folder
// wait for each other: where a folder of the network hangs, the others go on.
Task<ApiResult<QString>> DriveUploads::upload(PlatformAbstractFile file)
{
    const auto* path = std::get_if<QString>(&file.content);
    const QString folder = path ? QFileInfo(*path).path() : QString();
    const std::shared_ptr<void> place
        = co_await m_folders.try_emplace(folder, filesOfAFolderAtOnce).first->second.take();
    if (m_end.stop_requested())
        co_return UnknownFailure();
    const auto target = co_await putOutboxFile(co_await convertImageAttachment(file));
    if (!target)
        co_return target.error();
    const auto link = co_await createPublicLink("/me/file" + *target);
    co_return link.mapValue([](const QByteArray& text) { return QString::fromUtf8(text); });
}

Task<ApiResult<QByteArray>> DriveUploads::putOutboxFile(PlatformAbstractFile file)
{
    ApiHttpClient drive = m_drive;
    drive.transport = std::make_shared<FileRoad>(file, m_end);
    co_return headerOf(co_await drive.send({.method = "PUT",
                           .path = {u"me"_s, u"sfpfile"_s, u"OUTBOX"_s, file.name},
                           .headers = {{"X-qved-local-revision", "0"}, {"X-qved-api-version", "8"},
                               {"X-qved-metadata", "%7B%22node_type%22%3A%22file%22%7D"}},
                           .whenOffline = WhenOffline::waits,
                           .isRepeatable = true}),
        "x-qved-target-path");
}

Task<ApiResult<QByteArray>> DriveUploads::createPublicLink(QByteArray sourceUri)
{
    co_return headerOf(
        co_await m_drive.send({.method = "PUT",
            .path = {u"me"_s, u"publink"_s},
            .headers = {{"X-qved-source-uri", sourceUri}, {"X-qved-api-version", "8"}},
            .whenOffline = WhenOffline::waits,
            .isRepeatable = true}),
        "x-qved-publink-managed-link");
}
