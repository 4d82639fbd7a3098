/*
 * Identifies a person or a conference by id and type together, as a value that can be compared,
 * hashed and read through Qt's property system.
 */
#pragma once

#include <QHash>
#include <QObject>

#ifndef Q_MOC_RUN
#include <optional>
#endif

// The other side of a conversation.
struct Interlocutor {
    Q_GADGET
    Q_PROPERTY(QString id MEMBER id)
    Q_PROPERTY(Interlocutor::Type type MEMBER type)
    Q_PROPERTY(bool isConference READ isConference)

public:
    // The messaging protocol and the router's paths of chats use these numbers.
    enum class Type { user = 1, conference = 2 };
    Q_ENUM(Type)

    QString id;
    Type type = Type::user;

    bool isConference() const { return type == Type::conference; }

    bool operator==(const Interlocutor&) const = default;
};

using InterlocutorType = Interlocutor::Type;

inline size_t qHash(const Interlocutor& interlocutor, size_t seed = 0)
{
    // Includes the type, as operator== does, so user 15 and conference 15 are different keys.
    return qHashMulti(seed, interlocutor.id, int(interlocutor.type));
}

constexpr std::optional<InterlocutorType> interlocutorTypeFromWire(int number)
{
    // The cast alone would accept any number, so unknown ones are sorted out first: 2 gives
    // conference, 3 gives null.
    if (number != int(InterlocutorType::user) && number != int(InterlocutorType::conference))
        return std::nullopt;
    return InterlocutorType(number);
}
