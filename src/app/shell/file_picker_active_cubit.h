#pragma once

#include "core/platform/files/file_picker_service.h"
#include "core/state/state_holder.h"

#include <QtQml/qqmlregistration.h>

struct FilePickerState {
    Q_GADGET
    QML_VALUE_TYPE(filePickerState)
    Q_PROPERTY(bool isActive MEMBER isActive)
    Q_PROPERTY(bool needsOwnDialog MEMBER needsOwnDialog)
    Q_PROPERTY(QString nameFilter MEMBER nameFilter)
    Q_PROPERTY(bool mayBeHidden READ mayBeHidden)

public:
    // Whether a dialog of the desktop may be behind the window.
    bool mayBeHidden() const { return isActive && !needsOwnDialog && !isFileDialogKeptAbove(); }

    bool isActive = false;
    bool needsOwnDialog = false;
    QString nameFilter; // for the program's own dialog; empty: all files

    bool operator==(const FilePickerState&) const = default;
};

// Whether a file dialog is open, and whether the program must show its own.
class FilePickerActiveCubit : public StateHolder<FilePickerState> {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(FilePickerState state READ state NOTIFY stateChanged)

public:
    explicit FilePickerActiveCubit(QObject* parent = nullptr);

    // `file` is empty if the user chose none.
    Q_INVOKABLE void answerOwnDialog(const QUrl& file);

    Q_INVOKABLE void endDesktopDialog() { m_files->endDesktopDialog(); }

private:
    std::shared_ptr<FilePickerService> m_files;
    Subscription m_active;
    Subscription m_ownDialog;
};
