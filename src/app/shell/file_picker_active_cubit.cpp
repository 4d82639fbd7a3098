#include "app/shell/file_picker_active_cubit.h"

#include "core/di/service_container.h"

#include <QGuiApplication>
#include <QMimeDatabase>
#include <QUrl>
#include <QWindow>

// For example "Pictures (*.png *.jpg)".
static QString nameFilterOf(const FileFilter& filter)
{
    if (filter.types.isEmpty())
        return {};
    QStringList patterns;
    for (const QString& type : filter.types)
        patterns += QMimeDatabase().mimeTypeForName(type).globPatterns();
    return QStringLiteral("%1 (%2)").arg(filter.name, patterns.join(u' '));
}

// Qt 6.4 doesn't delete the popup of a file dialog.
static void deleteOwnDialogs()
{
    for (const QWindow* window : QGuiApplication::topLevelWindows()) {
        for (QObject* child : window->children()) {
            if (child->inherits("QQuickFileDialogImpl"))
                child->deleteLater();
        }
    }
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
        if (!isNeeded)
            deleteOwnDialogs();
    });
}

void FilePickerActiveCubit::answerOwnDialog(const QUrl& file)
{
    m_files->answerOwnDialog(file.isLocalFile() ? ChosenFile(file.toLocalFile()) : std::nullopt);
}
