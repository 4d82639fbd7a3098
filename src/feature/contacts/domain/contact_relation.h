#pragma once

#include "feature/contacts/domain/contact.h"

#include <QStringList>

// What can be done about somebody's place on the contact list.
enum class ContactRelation : std::uint8_t {
    canBefriend, // isn't on it
    canUnfriend,
    canNotUnfriend, // a bot, or whoever the organization manages
};

// Null for somebody who isn't known.
ContactRelation relationTo(const Contact* contact);

// The names of the organization's groups that lead to a contact, from the largest.
QStringList contactGroupPath(const ContactList& list, const Contact& contact);
