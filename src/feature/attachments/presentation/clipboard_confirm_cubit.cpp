/*
 * Holds pasted files until the user confirms them, and makes previews of pasted pictures. show()
 * stores the rows and the chat, and send() uploads each stored row to that chat.
 * PastedPictureCubit works separately, on one row.
 */
#include "feature/attachments/presentation/clipboard_confirm_cubit.h"

#include "core/di/service_container.h"
#include "core/pictures/picked_image.h"
#include "feature/attachments/domain/attachment_uploads.h"

#include <QBuffer>

void ClipboardConfirmCubit::show(const ClipboardContent& content)
{
    std::vector<PastedFileRow> rows;
    // The position is the key of a row: three files get 0, 1 and 2, even if their names are equal.
    for (const PlatformAbstractFile& file : content.files)
        rows.push_back({int(rows.size()), file});
    m_files.setItems(std::move(rows));
    m_chat = content.chat;
}

void ClipboardConfirmCubit::send()
{
    const auto uploads = services().resolve<AttachmentUploadService>();
    for (const PastedFileRow& row : m_files.items())
        std::ignore = uploads->uploadAndSendAttachment(row.file, m_chat);
}

void PastedPictureCubit::load(const PastedFileRow& row, int size)
{
    deliver(
        openPickedImage(row.file, size), this, [this](const std::optional<PickedImage>& picture) {
            // Without a picture nothing is emitted, so the state stays empty.
            if (!picture)
                return;
            QByteArray png;
            QBuffer buffer(&png);
            picture->preview.save(&buffer, "png");
            emit(QStringLiteral("data:image/png;base64,") + QString::fromLatin1(png.toBase64()));
        });
}
