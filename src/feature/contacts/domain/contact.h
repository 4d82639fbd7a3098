#pragma once

#include <QString>

#ifndef Q_MOC_RUN
#include <optional>
#include <variant>
#include <vector>
#endif

enum class ContactAttributeKind : std::uint8_t {
    showName,
    qvNumber,
    conferenceId,
    profession,
    noArchive,
    flagFriend,
    other,
};

struct ContactAttribute {
    ContactAttributeKind kind = ContactAttributeKind::other;
    qint64 id = 0;
    std::variant<QString, bool> value; // a truth value for `noArchive` and `flagFriend`
    QString typeName; // of `other` only

    bool operator==(const ContactAttribute&) const = default;
};

enum class ContactKind : std::uint8_t { user, conference };

// An entry of the contact list: a person or a group conversation.
struct Contact {
    ContactKind kind = ContactKind::user;
    qint64 contactId = 0;
    std::optional<QString> externalId;
    std::vector<qint64> groupIds;
    std::vector<ContactAttribute> attributes;
    bool isBot = false;

    // The external id is the service's affair.
    bool operator==(const Contact& other) const
    {
        return kind == other.kind && contactId == other.contactId && groupIds == other.groupIds
            && attributes == other.attributes && isBot == other.isBot;
    }
};
