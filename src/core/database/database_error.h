#pragma once

#include <QString>

#ifndef Q_MOC_RUN
#include <cstdint>
#include <stdexcept>
#endif

// Why the database did not do what it was asked for. The text holds no stored value.
class DatabaseError : public std::runtime_error {
public:
    enum class Kind : std::uint8_t {
        failed, // a statement or its values were wrong
        unreadable, // another key, damaged, or no database at all
        unavailable, // locked by another program, a full disk, a missing folder or right
        noKeyStorage, // the system's key storage is locked or fails
        closed,
    };

    DatabaseError(Kind kind, const QString& message)
        : std::runtime_error(message.toStdString())
        , kind(kind)
    {
    }

    Kind kind;
};
