#pragma once

#include <QIODevice>

#ifndef Q_MOC_RUN
#include <memory>
#include <variant>
#endif

// A file to send: one on the disk, or a picture that has no file.
struct PlatformAbstractFile {
    QString name;
    std::variant<QString, QByteArray> content; // its path, or its bytes
    std::shared_ptr<const void> owner = {}; // of a file that goes when nobody needs it any more

    // What follows the last dot; the whole name when there is none.
    QString extension() const { return name.mid(name.lastIndexOf(u'.') + 1); }

    // Null when it can't be read. It may take long, on a folder of the network for ever.
    std::unique_ptr<QIODevice> open() const;

    bool operator==(const PlatformAbstractFile&) const = default;
};
