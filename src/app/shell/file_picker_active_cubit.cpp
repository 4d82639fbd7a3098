#include "app/shell/file_picker_active_cubit.h"

#include "core/di/service_container.h"

#include <QUrl>

FilePickerActiveCubit::FilePickerActiveCubit(QObject* parent)
    : StateHolder({}, parent)
    , m_files(services().resolve<FilePickerService>())
{
    m_active = m_files->isActive.subscribe(
        [this](bool isActive) { change([&](auto& next) { next.isActive = isActive; }); });
    m_ownDialog = m_files->needsOwnDialog.subscribe(
        [this](bool isNeeded) { change([&](auto& next) { next.needsOwnDialog = isNeeded; }); });
}

void FilePickerActiveCubit::answerOwnDialog(const QUrl& file)
{
    m_files->answerOwnDialog(file.isLocalFile() ? ChosenFile(file.toLocalFile()) : std::nullopt);
}
