/*
 * Keeps the state of one attachment for a view. watchDownloads() selects the attachment and takes
 * a first snapshot, download() saves the selected one, and events of the shared download service
 * then reach handleEvent(), which updates the state.
 */
#include "feature/attachments/presentation/attachment_download_cubit.h"

#include "core/di/service_container.h"

AttachmentDownloadCubit::AttachmentDownloadCubit(QObject* parent)
    : StateHolder({}, parent)
    , m_downloads(services().resolve<AttachmentDownloads>())
{
    m_events = m_downloads->events.subscribe(
        [this](const DownloadStatusEvent& event) { handleEvent(event); });
}

void AttachmentDownloadCubit::watchDownloads(const Peek& attachment, const Interlocutor& chat)
{
    using enum PeekType;
    m_attachment = attachment;
    m_chat = chat;
    const bool isFile = attachment.type == image || attachment.type == file;
    // Events report later changes only, so a download that is already running has to be asked for
    // here.
    emit({
        .isSavable
        = (isFile || attachment.type == video) && !attachment.directDownloadLink.isEmpty(),
        .isSaving = m_downloads->isRunning(attachment.link),
        .isFile = isFile,
        .isVideo = attachment.type == video,
    });
}

void AttachmentDownloadCubit::download()
{
    m_downloads->save(m_attachment, m_chat);
}

void AttachmentDownloadCubit::handleEvent(const DownloadStatusEvent& event)
{
    // Events can concern other attachments, so they are matched by link.
    if (event.link != m_attachment.link)
        return;
    // A failure also ends the saving, but only a success emits saved().
    change([&](auto& next) { next.isSaving = event.status == AttachmentDownloadStatus::running; });
    if (event.status == AttachmentDownloadStatus::success)
        Q_EMIT saved();
}
