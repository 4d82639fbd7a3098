/*
 * Lets the user choose a file or gallery media for the current chat, and reports whether that chat
 * has uploads. setInterlocutor() comes first, because both choosers pass on the chat it stores.
 */
#include "feature/attachments/presentation/phone/attach_media_cubit.h"

#include "core/di/service_container.h"
#include "feature/attachments/domain/attach_file.h"

using namespace Qt::StringLiterals;

void AttachMediaCubit::setInterlocutor(const Interlocutor& interlocutor)
{
    m_interlocutor = interlocutor;
    // Replaces the subscription to the previous chat, so that its uploads no longer affect the
    // state.
    m_transfers = services()
                      .resolve<TransferStates>()
                      ->of(interlocutor)
                      .subscribe([this](const TransferState& state) { emit(state.uploads > 0); });
}

void AttachMediaCubit::attachFile()
{
    std::ignore = services().build<AttachFileUseCase>()(m_interlocutor, tr("Choose from files"));
}

void AttachMediaCubit::pickAndSendGalleryMedia()
{
    // The MIME types restrict this choice to pictures and videos; attachFile() passes no filter.
    const FileFilter media{tr("Photos and videos"),
        {u"image/jpeg"_s, u"image/png"_s, u"image/webp"_s, u"image/gif"_s, u"image/heif"_s,
            u"video/mp4"_s, u"video/quicktime"_s, u"video/webm"_s, u"video/x-matroska"_s,
            u"video/3gpp"_s}};
    std::ignore
        = services().build<AttachFileUseCase>()(m_interlocutor, tr("Choose photo or video"), media);
}
