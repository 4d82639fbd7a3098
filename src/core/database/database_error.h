#pragma once

#include <QString>

#ifndef Q_MOC_RUN
#include <cstdint>
#include <stdexcept>
#endif

// A failure of the database. The text contains no stored values.
class DatabaseError : public std::runtime_error {
public:
    enum class Kind : std::uint8_t {
        failed, // the statement or its values are wrong
        unreadable, // the key is wrong, or the file is damaged or isn't a database
        unavailable, // the file is locked, the disk is full, or a folder or permission is missing
        noKeyStorage, // the system's key storage is locked or doesn't work
        closed,
    };

    DatabaseError(Kind kind, const QString& message)
        : std::runtime_error(message.toStdString())
        , kind(kind)
    {
    }

    Kind kind;
};
