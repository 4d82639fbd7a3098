/*
 * Uploads files to the drive and sends a public link to each in its chat.
 * uploadAndSendAttachment() adds an entry to m_uploads, whose order is the order of sending, and
 * waits for upload(), which converts the file, puts it into the outbox and asks for a link to it.
 * sendReady() then sends the links that are due. An entry goes when its link is sent or its upload
 * fails, and the chat's count of uploads goes down with it.
 */
#include "feature/attachments/infrastructure/drive_uploads.h"

#include "core/api/file_transfers.h"
#include "core/api/settled.h"
#include "core/log/log.h"
#include "core/pictures/image_attachment_converter.h"

#include <QFileInfo>

using namespace Qt::StringLiterals;
using namespace std::chrono_literals;

static constexpr int maxUploadsPerFolder = 3;

namespace {

// Sends a file as the body of a request.
class FileTransport : public HttpTransport {
public:
    FileTransport(PlatformAbstractFile file, std::stop_token stop)
        : m_file(std::move(file))
        , m_stop(std::move(stop))
    {
    }

    Task<std::optional<HttpReply>> send(HttpRequest request) override
    {
        // Passes a way to open the file instead of an open one, so that a repeated request can
        // read it from the start.
        return uploadFile(std::move(request), [file = m_file] { return file.open(); }, m_stop);
    }

private:
    PlatformAbstractFile m_file;
    std::stop_token m_stop;
};

} // namespace

// Returns the value of a header in the drive's reply.
static ApiResult<QByteArray> headerOf(const ApiResult<HttpReply>& reply, const QByteArray& name)
{
    if (!reply)
        return reply.error();
    // A reply that arrived may still report a failure in its body. That error says more than a
    // missing header would, so the body is checked first.
    if (const auto result = decodeResultBody(ignoreResult, reply->body); !result)
        return result.error();
    const auto value = reply->header(name);
    if (!value)
        return UnreadableReplyFailure(u"there is no header "_s + QString::fromLatin1(name));
    return *value;
}

DriveUploads::DriveUploads(ApiHttpClient drive, std::shared_ptr<PendingTexts> texts,
    std::shared_ptr<TransferStates> states, std::shared_ptr<Clock> clock,
    const std::shared_ptr<SessionTransfers>& session)
    : m_drive(std::move(drive))
    , m_texts(std::move(texts))
    , m_states(std::move(states))
    , m_clock(std::move(clock))
    , m_stop(session->token())
{
}

Task<bool> DriveUploads::uploadAndSendAttachment(PlatformAbstractFile file, Interlocutor chat)
{
    m_states->change(chat, [](TransferState& state) { ++state.uploads; });
    // The iterator is kept across the upload and in the timer. This works because a std::list
    // leaves it valid while other entries come and go.
    const auto entry = m_uploads.insert(m_uploads.end(), {chat});
    const ApiResult<QString> link = co_await settled(upload(file), "Upload failed");
    // The count stays up, so TransferStates keeps the chat's row in the database and a later start
    // reports the upload as failed.
    if (m_stop.stop_requested())
        co_return false;
    if (link) {
        entry->link = *link;
        // The callback points to the entry, so it must not run once the entry is erased. That is
        // why the entry itself holds the subscription.
        entry->timeout = m_clock->after(30s, [=, this] { sendReady(chat, &*entry); });
    } else {
        m_uploads.erase(entry);
        m_states->change(chat, [](TransferState& state) {
            --state.uploads;
            state.hasFailedUpload = true;
        });
    }
    // Needed after a failure too, because the failed upload may have held up finished ones behind
    // it.
    sendReady(chat);
    co_return link.has_value();
}

// Sends the links of uploaded files up to the first unfinished upload. If `timedOut` is given,
// skips unfinished uploads and stops after `timedOut`.
void DriveUploads::sendReady(const Interlocutor& chat, const Upload* timedOut)
{
    for (auto next = m_uploads.begin(); next != m_uploads.end();) {
        // Moves on before the entry is erased, which would leave its iterator invalid.
        const auto upload = next++;
        if (upload->chat != chat)
            continue;
        // Say A is still uploading while B and C are finished. A plain call stops at A. When B's
        // 30 seconds are over, A is skipped, B is sent and the loop ends; C waits for A or for its
        // own timer.
        if (upload->link.isEmpty()) {
            if (!timedOut)
                return;
            continue;
        }
        m_texts->sendTextMessage(chat, upload->link);
        m_states->change(chat, [](TransferState& state) { --state.uploads; });
        if (&*upload == timedOut)
            next = m_uploads.end();
        m_uploads.erase(upload);
    }
}

// Uploads only a few files at once, because pictures are kept in memory during the upload. The
// limit is per folder, so that a network drive that hangs doesn't block files from other folders.
Task<ApiResult<QString>> DriveUploads::upload(PlatformAbstractFile file)
{
    const auto* path = std::get_if<QString>(&file.content);
    const QString folder = path ? QFileInfo(*path).path() : QString();
    // Files without a path share the limit of the empty folder name. The slot is held until this
    // coroutine ends, so it covers the conversion, the upload and the request for the link.
    // Semaphores stay in the map, where later insertions don't move them.
    const std::shared_ptr<void> slot
        = co_await m_slots.try_emplace(folder, maxUploadsPerFolder).first->second.take();
    // The session may have ended while the file waited for its slot.
    if (m_stop.stop_requested())
        co_return UnknownFailure();
    const auto target = co_await putOutboxFile(co_await convertImageAttachment(file));
    if (!target)
        co_return target.error();
    // Uses the path that the drive returned for the stored file, not the name that was asked for.
    const auto link = co_await createPublicLink("/me/file" + *target);
    co_return link.mapValue([](const QByteArray& text) { return QString::fromUtf8(text); });
}

Task<ApiResult<QByteArray>> DriveUploads::putOutboxFile(PlatformAbstractFile file)
{
    // Works on a copy of the client, so that only this request takes its body from the file and
    // m_drive keeps its own transport.
    ApiHttpClient drive = m_drive;
    drive.transport = std::make_shared<FileTransport>(file, m_stop);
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
