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
    QList<PlatformAbstractFile> files; // those that can be sent
    bool isComplete = true;
};

// What a paste brings that is no text. Nothing when there is one: the text field pastes that.
std::optional<Task<PastedFiles>> readPastedFiles();
