#include "core/platform/files/file_picker_service.h"

#include <QFileInfo>
#include <QScopeGuard>

Task<std::optional<PlatformAbstractFile>> FilePickerService::pickFile(
    QString title, FileFilter filter)
{
    if (m_isActive.value())
        co_return std::nullopt;
    m_isActive.set(true);
    const auto end = qScopeGuard([this] { m_isActive.set(false); });
    m_filter = filter;
    m_desktopAnswer = {};
    const auto chosen = co_await chooseFileOnDesktop(title, filter, m_desktopAnswer);
    const ChosenFile path = chosen ? *chosen : co_await askInOwnDialog();
    if (!path)
        co_return std::nullopt;
    co_return PlatformAbstractFile{QFileInfo(*path).fileName(), *path};
}

Task<ChosenFile> FilePickerService::askInOwnDialog()
{
    m_ownAnswer = {};
    m_needsOwnDialog.set(true);
    const ChosenFile chosen = co_await Promise(m_ownAnswer);
    m_needsOwnDialog.set(false);
    co_return chosen;
}

void FilePickerService::answerOwnDialog(const ChosenFile& file)
{
    Promise(m_ownAnswer).completeOnce(file);
}
