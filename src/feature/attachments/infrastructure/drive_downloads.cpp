#include "feature/attachments/infrastructure/drive_downloads.h"

#include "core/async/own_thread.h"
#include "core/log/log.h"
#include "feature/attachments/domain/file_names.h"
#include "feature/attachments/infrastructure/downloaded_file.h"

#include <QFileInfo>

using namespace Qt::StringLiterals;

DriveDownloads::DriveDownloads(std::shared_ptr<KnownFolders> folders,
    std::shared_ptr<ExternalUrlOpener> pages, std::shared_ptr<TransferNews> news,
    const std::shared_ptr<SessionTransfers>& session)
    : m_folders(std::move(folders))
    , m_pages(std::move(pages))
    , m_news(std::move(news))
    , m_end(session->end())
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

Task<> DriveDownloads::download(Peek attachment, Interlocutor chat)
{
    m_running.insert(attachment.link);
    m_events.publish({attachment.link, AttachmentDownloadStatus::running});

    const QUrl address(attachment.directDownloadLink);
    const QString folder = m_folders->downloads;
    const QString name = safeFileName(attachment.fileName);
    // Without the access token: the address is somebody else's.
    const bool isSaved = isWebAddress(address)
        && co_await downloadFile(
            {.url = address,
                .headers = {{"X-qved-direct-download", "true"}},
                .followsRedirects = true},
            [folder, name, size = attachment.fileSize] {
                return std::make_unique<DownloadedFile>(folder, name, size);
            },
            m_end);
    const bool isFolderClosed = !isSaved && !co_await runInOwnThread([=] {
        const QFileInfo place(folder);
        return place.isDir() && place.isWritable();
    });
    m_running.remove(attachment.link);
    if (m_end.stop_requested())
        co_return;
    m_events.publish({attachment.link,
        isSaved ? AttachmentDownloadStatus::success : AttachmentDownloadStatus::failed});
    m_news->change(chat, [=](TransferState& news) {
        news.hasSavedFile |= isSaved;
        news.hasFailedDownload |= !isSaved;
        news.isFolderClosed |= isFolderClosed;
    });
}
