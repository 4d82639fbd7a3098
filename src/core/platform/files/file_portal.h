#pragma once

#include "core/async/race.h"

#include <QStringList>
#include <QVariantMap>

#ifndef Q_MOC_RUN
#include <expected>
#endif

// The path of the file that the user chose; null if the user closed the dialog.
using ChosenFile = std::optional<QString>;

struct NoFileDialog { };

// The files that can be chosen; all files if `types` is empty.
struct FileFilter {
    QString name; // shown in the dialog
    QStringList types; // such as "image/png"
};

// Lets the user choose a file in the desktop's own dialog, if there is one. The caller can close
// the dialog by completing `answer`.
Task<std::expected<ChosenFile, NoFileDialog>> chooseFileOnDesktop(
    QString title, FileFilter filter, Promise<ChosenFile> answer);

// Whether the desktop keeps its file dialog above Orvo's window. Otherwise a click on the window
// hides the dialog.
bool isFileDialogKeptAbove();

// Receives the D-Bus signal with which the desktop's portal responds to one request.
class PortalResponse : public QObject {
    Q_OBJECT

public:
    // `requestPath` is the D-Bus path of the request.
    PortalResponse(const QString& requestPath, Promise<ChosenFile> answer);

private Q_SLOTS:
    void finish(uint outcome, const QVariantMap& results);

private:
    const Promise<ChosenFile> m_answer;
};
