#include "app/shell/file_picker_active_cubit.h"

#include "core/di/service_container.h"

#include <QMimeDatabase>
#include <QUrl>

// Such as "Pictures (*.png *.jpg)".
static QString nameFilterOf(const FileFilter& filter)
{
    if (filter.types.isEmpty())
        return {};
    QStringList patterns;
    for (const QString& type : filter.types)
        patterns += QMimeDatabase().mimeTypeForName(type).globPatterns();
    return QStringLiteral("%1 (%2)").arg(filter.name, patterns.join(u' '));
}

FilePickerActiveCubit::FilePickerActiveCubit(QObject* parent)
    : StateHolder({}, parent)
    , m_files(services().resolve<FilePickerService>())
{
    m_active = m_files->isActive.subscribe(
        [this](bool isActive) { change([&](auto& next) { next.isActive = isActive; }); });
    m_ownDialog = m_files->needsOwnDialog.subscribe([this](bool isNeeded) {
        change([&](auto& next) {
            next.needsOwnDialog = isNeeded;
            next.nameFilter = nameFilterOf(m_files->filter());
        });
    });
}

void FilePickerActiveCubit::answerOwnDialog(const QUrl& file)
{
    m_files->answerOwnDialog(file.isLocalFile() ? ChosenFile(file.toLocalFile()) : std::nullopt);
}
