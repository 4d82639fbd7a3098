#include "feature/attachments/domain/clipboard_content.h"

#include "core/async/own_thread.h"

#include <QClipboard>
#include <QDateTime>
#include <QFileInfo>
#include <QGuiApplication>
#include <QMimeData>
#include <QMimeDatabase>
#include <QUrl>

#include <algorithm>

using namespace Qt::StringLiterals;

// Can block for a long time if the files are on a network drive that doesn't respond.
static PastedFiles readableFiles(const QList<QUrl>& addresses)
{
    PastedFiles pasted;
    for (const QUrl& address : addresses) {
        const QFileInfo file(address.toLocalFile());
        if (file.isFile() && file.isReadable())
            pasted.files.append({file.fileName(), file.filePath()});
    }
    pasted.isComplete = pasted.files.size() == addresses.size();
    return pasted;
}

static Task<PastedFiles> copiedFiles(QList<QUrl> addresses)
{
    co_return co_await runInOwnThread([=] { return readableFiles(addresses); });
}

QString clipboardFileName(const QString& suffix)
{
    return u"Schowek-%1.%2"_s.arg(QDateTime::currentMSecsSinceEpoch()).arg(suffix);
}

// Returns the picture in the first image format that has data.
static PastedFiles copiedPicture(const QMimeData& clipboard, const QStringList& formats)
{
    for (const QString& format : formats) {
        const QByteArray bytes
            = format.startsWith(u"image/") ? clipboard.data(format) : QByteArray();
        if (bytes.isEmpty())
            continue;
        const QString suffix = QMimeDatabase().mimeTypeForName(format).preferredSuffix();
        return {{{clipboardFileName(suffix), bytes}}};
    }
    return {.isComplete = false};
}

static Task<PastedFiles> completedTask(PastedFiles pasted)
{
    co_return pasted;
}

std::optional<Task<PastedFiles>> readPastedFiles()
{
    // If the program that owns the clipboard hangs, each request for its data blocks the window for
    // seconds. The list of formats is then empty, so the function returns without another request.
    const QMimeData* clipboard = QGuiApplication::clipboard()->mimeData();
    const QStringList formats = clipboard ? clipboard->formats() : QStringList();
    if (!clipboard || formats.isEmpty())
        return completedTask({});
    const auto has = [&](const QString& start) {
        return std::ranges::any_of(
            formats, [&](const QString& format) { return format.startsWith(start); });
    };
    if (has(u"text/uri-list"_s)) {
        const QList<QUrl> addresses = clipboard->urls();
        if (std::ranges::any_of(addresses, &QUrl::isLocalFile))
            return copiedFiles(addresses);
    }
    if (has(u"text/plain"_s) || (has(u"text/"_s) && !has(u"image/"_s)))
        return std::nullopt;
    return completedTask(copiedPicture(*clipboard, formats));
}
