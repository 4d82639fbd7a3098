#pragma once

#include "core/domain/interlocutor.h"

#ifndef Q_MOC_RUN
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
    QString typeName = {}; // of `other` only

    bool operator==(const ContactAttribute&) const = default;
};

enum class ContactKind : std::uint8_t {
    user,
    conference,
    temporary, // a person who isn't on the list but is shown like a contact
};

// A person or a group conversation.
struct Contact {
    ContactKind kind = ContactKind::user;
    qint64 contactId = 0; // of a temporary contact the QV number
    std::optional<QString> externalId = {};
    std::vector<qint64> groupIds = {};
    std::vector<ContactAttribute> attributes = {};
    bool isBot = false;

    // The text of the first attribute of this kind.
    std::optional<QString> text(ContactAttributeKind wanted) const;

    // The number or id by which its interlocutor is addressed.
    QString number() const;
    Interlocutor interlocutor() const;

    // The external id is the service's affair.
    bool operator==(const Contact& other) const
    {
        return kind == other.kind && contactId == other.contactId && groupIds == other.groupIds
            && attributes == other.attributes && isBot == other.isBot;
    }
};

enum class ContactGroupType : std::uint8_t { special, custom };

struct ContactGroup {
    qint64 id = 0;
    QString name;
    ContactGroupType type = ContactGroupType::custom;
    std::optional<qint64> parentId;
    std::optional<qint64> order;

    bool operator==(const ContactGroup&) const = default;
};

// Groups with a fixed meaning.
inline constexpr qint64 favouritesGroupId = 3;

struct ContactList {
    std::vector<ContactGroup> groups;
    std::vector<Contact> contacts;
    qint64 version = 0;

    bool operator==(const ContactList&) const = default;
};

// Without the badges that stand before some names.
QString stripNameBadges(const QString& name);

// The first name that isn't a number; nothing without a name.
std::optional<QString> contactDisplayName(const Contact& contact);

// The same for lists, where everybody has a name: the number if there is no other.
QString contactNodeLabel(const Contact& contact);
