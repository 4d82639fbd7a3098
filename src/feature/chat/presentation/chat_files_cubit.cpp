/*
 * Turns the transfer states of one chat into signals for its view, and passes attached or pasted
 * files on. Changes of the shared state and changes of visibility both end in reportTransfers(),
 * which compares the failures with those reported last. Handled flags are cleared in the shared
 * state itself, so they aren't reported again.
 */
#include "feature/chat/presentation/chat_files_cubit.h"

#include "core/di/service_container.h"
#include "feature/attachments/domain/attach_file.h"
#include "feature/attachments/domain/clipboard_content.h"

using namespace std::chrono_literals;

static constexpr auto noticeDuration = 3s;

ChatFilesCubit::ChatFilesCubit(QObject* parent)
    : StateHolder(false, parent)
    , m_transferStates(services().resolve<TransferStates>())
    , m_clock(services().resolve<Clock>())
{
}

void ChatFilesCubit::setInterlocutor(const Interlocutor& interlocutor)
{
    m_interlocutor = interlocutor;
    // Files that were saved while the chat was closed aren't reported. Failed transfers are
    // reported until the user has had time to read the notice.
    m_transferStates->change(
        m_interlocutor, [](TransferState& next) { next.hasSavedFile = false; });
    m_transfers
        = m_transferStates->of(m_interlocutor).subscribe([this](const TransferState& transfers) {
              reportTransfers(transfers);
          });
}

void ChatFilesCubit::setShown(bool isShown, bool isInFront)
{
    // Both comparisons need the former flags, so they come before the assignments.
    const bool isBack = (isShown && !m_isShown) || (isInFront && !m_isInFront);
    m_isShown = isShown;
    m_isInFront = isInFront;
    // A change of visibility stops the countdown, so failures that weren't in front for the full 3
    // seconds stay set.
    m_noticeTimer = {};
    if (isBack) {
        // With nothing counted as reported, failures that are still set look new and are signalled
        // again.
        m_reported = {};
        reportTransfers(m_transferStates->of(m_interlocutor).value());
    }
}

void ChatFilesCubit::reportTransfers(TransferState transfers)
{
    emit(transfers.uploads > 0);
    if (transfers.hasSavedFile) {
        if (m_isShown)
            Q_EMIT fileSaved();
        m_transferStates->change(
            m_interlocutor, [](TransferState& next) { next.hasSavedFile = false; });
    }
    if (!m_isShown)
        return;
    const TransferState former = std::exchange(m_reported, transfers);
    // Only a change from false to true is new. A second failed upload gives no signal while the
    // flag is still set.
    const bool isNewUpload = transfers.hasFailedUpload && !former.hasFailedUpload;
    const bool isNewDownload = transfers.hasFailedDownload && !former.hasFailedDownload;
    if (isNewUpload)
        Q_EMIT uploadFailed();
    if (isNewDownload)
        Q_EMIT downloadFailed(transfers.isFolderClosed);
    if (m_isInFront && (isNewUpload || isNewDownload)) {
        m_noticeTimer = m_clock->after(noticeDuration, [this] {
            // Clears everything except the number of running uploads, which must survive because
            // the state shown to the view depends on it.
            m_transferStates->change(
                m_interlocutor, [](TransferState& next) { next = {.uploads = next.uploads}; });
        });
    }
}

void ChatFilesCubit::attachFile()
{
    std::ignore = services().build<AttachFileUseCase>()(m_interlocutor, tr("Attach file"));
}

bool ChatFilesCubit::pasteFiles()
{
    auto reading = readPastedFiles();
    if (!reading)
        return false;
    deliver(std::move(*reading), this, [this](const PastedFiles& pasted) {
        // One paste can emit both signals, if some of its files can be sent and others can't.
        if (!pasted.files.isEmpty())
            Q_EMIT filesPasted(QVariant::fromValue(ClipboardContent{pasted.files, m_interlocutor}));
        if (!pasted.isComplete)
            Q_EMIT pasteIncomplete();
    });
    return true;
}
