#pragma once

#include "core/platform/files/file_portal.h"
#include "core/platform/files/platform_file.h"

// Lets the user choose a file. While a dialog is open, the window accepts no input.
class FilePickerService : public KeptAlive {
    ValuePublisher<bool> m_isActive{false};
    ValuePublisher<bool> m_needsOwnDialog{false};

public:
    // Returns null if the user chose no file.
    Task<std::optional<PlatformAbstractFile>> pickFile(QString title, FileFilter filter = {});

    const ValueStream<bool> isActive = m_isActive;

    // True if the desktop has no file dialog. The window must then show its own dialog and call
    // answerOwnDialog().
    const ValueStream<bool> needsOwnDialog = m_needsOwnDialog;
    const FileFilter& filter() const { return m_filter; }
    void answerOwnDialog(const ChosenFile& file);

    // Closes the desktop's dialog. pickFile() then returns null.
    void endDesktopDialog() { Promise(m_desktopAnswer).completeOnce(std::nullopt); }

private:
    Task<ChosenFile> askInOwnDialog();

    FileFilter m_filter;
    Promise<ChosenFile> m_ownAnswer;
    Promise<ChosenFile> m_desktopAnswer;
};
