#include "feature/attachments/presentation/clipboard_confirm_cubit.h"

#include "core/async/own_thread.h"
#include "core/di/service_container.h"
#include "feature/attachments/domain/attachment_uploads.h"

#include <QBuffer>
#include <QImageReader>

void ClipboardConfirmCubit::show(const ClipboardContent& content)
{
    std::vector<PastedFileRow> rows;
    for (const PlatformAbstractFile& file : content.files)
        rows.push_back({int(rows.size()), file});
    m_files.setItems(std::move(rows));
    m_chat = content.chat;
}

void ClipboardConfirmCubit::send()
{
    const auto uploads = services().resolve<AttachmentUploadService>();
    for (const PastedFileRow& row : m_files.items())
        uploads->uploadAndSendAttachment(row.file, m_chat);
}

// As an address that views can show; empty when the file is no picture.
static QString smallPicture(const PlatformAbstractFile& file, int size)
{
    const auto device = file.open();
    QImageReader reader(device.get());
    reader.setAutoTransform(true);
    if (!device || !reader.canRead())
        return {};
    const QSize whole = reader.size();
    if (whole.width() > size || whole.height() > size)
        reader.setScaledSize(whole.scaled(size, size, Qt::KeepAspectRatio));
    QByteArray png;
    QBuffer buffer(&png);
    reader.read().save(&buffer, "png");
    return QStringLiteral("data:image/png;base64,") + QString::fromLatin1(png.toBase64());
}

void PastedPictureCubit::load(const PastedFileRow& row, int size)
{
    deliver(runInOwnThread([=] { return smallPicture(row.file, size); }), this,
        [this](const QString& picture) { emit(picture); });
}
