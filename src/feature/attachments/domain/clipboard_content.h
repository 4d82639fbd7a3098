#pragma once

#include "core/async/task.h"
#include "core/domain/interlocutor.h"
#include "core/platform/files/platform_file.h"

#include <QList>

// Files from the clipboard, and the chat in which they were pasted.
struct ClipboardContent {
    Q_GADGET

public:
    QList<PlatformAbstractFile> files;
    Interlocutor chat;

    bool operator==(const ClipboardContent&) const = default;
};

struct PastedFiles {
    QList<PlatformAbstractFile> files; // only the readable files
    bool isComplete = true; // false if something pasted can't be read
};

// The name of a file with content from the clipboard.
QString clipboardFileName(const QString& suffix);

// Reads the files or the picture in the clipboard. Null if there is text, which the text field
// pastes itself.
std::optional<Task<PastedFiles>> readPastedFiles();
