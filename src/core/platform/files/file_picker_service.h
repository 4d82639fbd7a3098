#pragma once

#include "core/platform/files/file_portal.h"
#include "core/platform/files/platform_file.h"

// The dialogs for choosing files. While one is open the window takes no input.
class FilePickerService : public KeptAlive {
    ValuePublisher<bool> m_isActive{false};
    ValuePublisher<bool> m_needsOwnDialog{false};

public:
    // Nothing when the user chose none.
    Task<std::optional<PlatformAbstractFile>> pickFile(QString title, FileFilter filter = {});

    const ValueStream<bool> isActive = m_isActive;

    // The desktop has no such dialog: the window shows one and tells the answer.
    const ValueStream<bool> needsOwnDialog = m_needsOwnDialog;
    const FileFilter& filter() const { return m_filter; }
    void answerOwnDialog(const ChosenFile& file);

    // Ends the desktop's dialog without a choice.
    void endDesktopDialog() { Promise(m_desktopAnswer).completeOnce(std::nullopt); }

private:
    Task<ChosenFile> askInOwnDialog();

    FileFilter m_filter;
    Promise<ChosenFile> m_ownAnswer;
    Promise<ChosenFile> m_desktopAnswer;
};
