#pragma once

#include <QIODevice>

#ifndef Q_MOC_RUN
#include <memory>
#include <variant>
#endif

// A file to be sent: a file on the disk, or a picture that exists only in memory.
struct PlatformAbstractFile {
    QString name;
    std::variant<QString, QByteArray> content; // its path, or its bytes
    std::shared_ptr<const void> owner = {}; // deletes a temporary file when no copy is left

    // Returns the part of the name after the last dot; the whole name if it has no dot.
    QString extension() const { return name.mid(name.lastIndexOf(u'.') + 1); }

    // Returns null if the file can't be read. May block for a long time, and forever if a network
    // drive doesn't respond.
    std::unique_ptr<QIODevice> open() const;

    bool operator==(const PlatformAbstractFile&) const = default;
};
