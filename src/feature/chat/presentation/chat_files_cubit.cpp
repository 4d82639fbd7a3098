#include "feature/chat/presentation/chat_files_cubit.h"

#include "core/di/service_container.h"
#include "feature/attachments/domain/attach_file.h"

ChatFilesCubit::ChatFilesCubit(QObject* parent)
    : StateHolder(false, parent)
    , m_news(services().resolve<TransferNews>())
{
}

void ChatFilesCubit::setShown(bool isShown)
{
    m_transfers = {};
    if (isShown) {
        // Nobody comes back to read that. Failures wait to be told.
        m_news->change(m_interlocutor, [](TransferState& news) { news.hasSavedFile = false; });
        m_transfers = m_news->of(m_interlocutor).subscribe([this](const TransferState& news) {
            takeNews(news);
        });
    }
}

void ChatFilesCubit::takeNews(const TransferState& news)
{
    emit(news.uploads > 0);
    if (news.hasFailedUpload)
        Q_EMIT uploadFailed();
    if (news.hasFailedDownload)
        Q_EMIT downloadFailed(news.isFolderClosed);
    if (news.hasSavedFile)
        Q_EMIT fileSaved();
    m_news->change(m_interlocutor, [](TransferState& told) { told = {.uploads = told.uploads}; });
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
        if (!pasted.files.isEmpty())
            Q_EMIT filesPasted({pasted.files, m_interlocutor});
        if (!pasted.isComplete)
            Q_EMIT pasteIncomplete();
    });
    return true;
}
