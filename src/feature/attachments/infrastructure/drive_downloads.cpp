/*
 * Saves attachments from other users into the downloads folder. save() starts download() without
 * waiting for it, unless the link is already running. download() fetches the file through a
 * guarded transport that writes the body to disk, tries once more with a renewed address if that
 * fails, and then reports the result as an event and in the chat's transfer state. After the
 * session has stopped, it reports nothing.
 */
#include "feature/attachments/infrastructure/drive_downloads.h"

#include "core/async/own_thread.h"
#include "core/log/log.h"
#include "feature/attachments/domain/file_names.h"
#include "feature/attachments/infrastructure/downloaded_file.h"

#include <QFileInfo>

using namespace Qt::StringLiterals;

namespace {

// Saves the body of a reply as a file.
class SavingTransport : public HttpTransport {
public:
    SavingTransport(OpenTarget open, std::stop_token stop)
        : m_open(std::move(open))
        , m_stop(std::move(stop))
    {
    }

    Task<std::optional<HttpReply>> send(HttpRequest request) override
    {
        return downloadFile(std::move(request), m_open, m_stop);
    }

private:
    OpenTarget m_open;
    std::stop_token m_stop;
};

} // namespace

DriveDownloads::DriveDownloads(Guard guard, GetPeekUseCase getPeek,
    std::shared_ptr<KnownFolders> folders, std::shared_ptr<ExternalUrlOpener> urlOpener,
    std::shared_ptr<TransferStates> states, const std::shared_ptr<SessionTransfers>& session)
    : m_guard(std::move(guard))
    , m_getPeek(std::move(getPeek))
    , m_folders(std::move(folders))
    , m_urlOpener(std::move(urlOpener))
    , m_states(std::move(states))
    , m_stop(session->token())
{
}

void DriveDownloads::save(const Peek& attachment, const Interlocutor& chat)
{
    if (attachment.directDownloadLink.isEmpty()) {
        logWarning(u"Attachment has no direct download link"_s);
        // Without a direct link the page is opened instead, and neither an event nor a transfer
        // state tells of it.
        m_urlOpener->openExternalUrl(QUrl(attachment.link));
    } else if (!isRunning(attachment.link)) {
        std::ignore = download(attachment, chat);
    }
}

// Returns the reply's status, or 0 without a reply. The file is saved only if the status is 200.
Task<int> DriveDownloads::fetchFile(QUrl address, QString name)
{
    if (!isWebAddress(address))
        co_return 0;
    // The guard wraps the transport that writes the file, so the request passes the guard first.
    // The name comes from the peek and goes through safeFileName() before it is used in the
    // folder.
    const auto transport = m_guard(std::make_shared<SavingTransport>(
        [folder = m_folders->downloads, name = safeFileName(name)] {
            return std::make_unique<DownloadedFile>(folder, name);
        },
        m_stop));
    // Sends no access token, because the URL comes from another user.
    const auto reply = co_await transport->send({.method = "GET",
        .url = address,
        .headers = {{"X-qved-direct-download", "true"}},
        .followsRedirects = true,
        .stop = m_stop});
    co_return reply ? reply->status : 0;
}

Task<> DriveDownloads::download(Peek attachment, Interlocutor chat)
{
    static constexpr int notStored = 507; // downloadFile() couldn't write to the disk
    // Comes before the first co_await, so that a second save() of the same link finds it running.
    m_running.insert(attachment.link);
    m_events.publish({attachment.link, AttachmentDownloadStatus::running});

    int status = co_await fetchFile(QUrl(attachment.directDownloadLink), attachment.fileName);
    // A full disk would fail with a new address too, so 507 isn't tried again. After a 404 the
    // renewed address may still give 200; if no peek comes back, the 404 stands.
    if (status != 200 && status != notStored && !m_stop.stop_requested()) {
        // The URL may have expired, or belong to an earlier version of the file.
        if (const auto renewed = co_await m_getPeek(attachment.link, PeekAge::now))
            status = co_await fetchFile(QUrl(renewed->directDownloadLink), renewed->fileName);
    }
    const bool isSaved = status == 200;
    const QString folder = m_folders->downloads;
    // Looked up only after a failure, and on a thread of its own, because asking a file system may
    // block.
    const bool isFolderClosed = !isSaved && !co_await runInOwnThread([=] {
        const QFileInfo info(folder);
        return info.isDir() && info.isWritable();
    });
    // Also done when the session has stopped, and before the event, so that isRunning() is already
    // false for whoever receives it.
    m_running.remove(attachment.link);
    if (m_stop.stop_requested())
        co_return;
    logInfo(u"Download status: %1"_s.arg(status));
    m_events.publish({attachment.link,
        isSaved ? AttachmentDownloadStatus::success : AttachmentDownloadStatus::failed});
    m_states->change(chat, [=](TransferState& state) {
        // The flags are only ever added here: a failed download followed by a saved one leaves
        // both set.
        state.hasSavedFile |= isSaved;
        state.hasFailedDownload |= !isSaved;
        state.isFolderClosed |= isFolderClosed;
    });
}
