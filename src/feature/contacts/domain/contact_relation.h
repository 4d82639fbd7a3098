#pragma once

#include "feature/contacts/domain/contact.h"

#include <QStringList>

// Whether the user can add a person to the contact list or remove the person from it.
enum class ContactRelation : std::uint8_t {
    canBefriend, // not on the contact list
    canUnfriend,
    canNotUnfriend, // a bot, or a contact that the organization manages
};

// `contact` is null for an unknown person.
ContactRelation relationTo(const Contact* contact);

// The names of the organization's groups that contain a contact, outermost first.
QStringList contactGroupPath(const ContactList& list, const Contact& contact);
