/*
 * Declares the service that saves attachments to disk, one download per link at a time. Callers
 * start it with save() and learn the outcome from events and the chat's TransferState, not from a
 * return value.
 */
#pragma once

#include "core/api/http_transport.h"
#include "core/platform/desktop/external_url_opener.h"
#include "core/platform/files/known_folders.h"
#include "feature/attachments/domain/attachment_downloads.h"
#include "feature/attachments/domain/link_previews.h"
#include "feature/attachments/domain/transfer_states.h"
#include "feature/attachments/infrastructure/session_transfers.h"

#include <QSet>

class DriveDownloads : public AttachmentDownloads {
public:
    // Wraps a transport so that URLs from other users can't reach the company's network.
    using Guard = std::function<std::shared_ptr<HttpTransport>(std::shared_ptr<HttpTransport>)>;

    DriveDownloads(Guard guard, GetPeekUseCase getPeek, std::shared_ptr<KnownFolders> folders,
        std::shared_ptr<ExternalUrlOpener> urlOpener, std::shared_ptr<TransferStates> states,
        const std::shared_ptr<SessionTransfers>& session);

    void save(const Peek& attachment, const Interlocutor& chat) override;
    // Expects the link of the peek, not its direct download link, which may be replaced during the
    // download.
    bool isRunning(const QString& link) const override { return m_running.contains(link); }

private:
    // Takes copies, because it goes on after save() has returned and its references may be gone.
    Task<> download(Peek attachment, Interlocutor chat);
    Task<int> fetchFile(QUrl address, QString name);

    Guard m_guard;
    GetPeekUseCase m_getPeek;
    std::shared_ptr<KnownFolders> m_folders;
    std::shared_ptr<ExternalUrlOpener> m_urlOpener;
    std::shared_ptr<TransferStates> m_states;
    // Only the token is kept, so this object doesn't keep the session's transfers alive.
    std::stop_token m_stop;
    QSet<QString> m_running;
};
