#include "feature/attachments/infrastructure/drive_downloads.h"

#include "core/async/own_thread.h"
#include "core/log/log.h"
#include "feature/attachments/domain/file_names.h"
#include "feature/attachments/infrastructure/downloaded_file.h"

#include <QFileInfo>

using namespace Qt::StringLiterals;

namespace {

// The road of a file that is stored in a folder.
class SavingRoad : public HttpTransport {
public:
    SavingRoad(OpenTarget open, std::stop_token end)
        : m_open(std::move(open))
        , m_end(std::move(end))
    {
    }

    Task<std::optional<HttpReply>> send(HttpRequest request) override
    {
        return downloadFile(std::move(request), m_open, m_end);
    }

private:
    OpenTarget m_open;
    std::stop_token m_end;
};

} // namespace

DriveDownloads::DriveDownloads(Guard guard, GetPeekUseCase getPeek,
    std::shared_ptr<KnownFolders> folders, std::shared_ptr<ExternalUrlOpener> pages,
    std::shared_ptr<TransferNews> news, const std::shared_ptr<SessionTransfers>& session)
    : m_guard(std::move(guard))
    , m_getPeek(std::move(getPeek))
    , m_folders(std::move(folders))
    , m_pages(std::move(pages))
    , m_news(std::move(news))
    , m_end(session->token())
{
}

void DriveDownloads::save(const Peek& attachment, const Interlocutor& chat)
{
    if (attachment.directDownloadLink.isEmpty()) {
        logWarning(u"Attachment has no direct download link"_s);
        m_pages->openExternalUrl(QUrl(attachment.link));
    } else if (!isRunning(attachment.link)) {
        std::ignore = download(attachment, chat);
    }
}

// The reply's status, zero without one. Only 200 brings a file.
Task<int> DriveDownloads::fetchFile(QUrl address, QString name)
{
    if (!isWebAddress(address))
        co_return 0;
    const auto road = m_guard(std::make_shared<SavingRoad>(
        [folder = m_folders->downloads, name = safeFileName(name)] {
            return std::make_unique<DownloadedFile>(folder, name);
        },
        m_end));
    // Without the access token: the address is somebody else's.
    const auto reply = co_await road->send({.method = "GET",
        .url = address,
        .headers = {{"X-qved-direct-download", "true"}},
        .followsRedirects = true,
        .stop = m_end});
    co_return reply ? reply->status : 0;
}

Task<> DriveDownloads::download(Peek attachment, Interlocutor chat)
{
    static constexpr int noRoom = 507; // here
    m_running.insert(attachment.link);
    m_events.publish({attachment.link, AttachmentDownloadStatus::running});

    int status = co_await fetchFile(QUrl(attachment.directDownloadLink), attachment.fileName);
    if (status != 200 && status != noRoom && !m_end.stop_requested()) {
        // The address may have ended, or lead to a former version.
        if (const auto renewed = co_await m_getPeek(attachment.link, PeekAge::now))
            status = co_await fetchFile(QUrl(renewed->directDownloadLink), renewed->fileName);
    }
    const bool isSaved = status == 200;
    const QString folder = m_folders->downloads;
    const bool isFolderClosed = !isSaved && !co_await runInOwnThread([=] {
        const QFileInfo place(folder);
        return place.isDir() && place.isWritable();
    });
    m_running.remove(attachment.link);
    if (m_end.stop_requested())
        co_return;
    logInfo(u"Download status: %1"_s.arg(status));
    m_events.publish({attachment.link,
        isSaved ? AttachmentDownloadStatus::success : AttachmentDownloadStatus::failed});
    m_news->change(chat, [=](TransferState& news) {
        news.hasSavedFile |= isSaved;
        news.hasFailedDownload |= !isSaved;
        news.isFolderClosed |= isFolderClosed;
    });
}
