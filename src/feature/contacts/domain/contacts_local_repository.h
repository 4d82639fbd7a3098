#pragma once

#include "core/database/local_database.h"
#include "core/domain/interlocutor.h"
#include "feature/contacts/domain/contact.h"

// The signed-in user's own copy of the contact list.
class ContactsLocalRepository : public KeptAlive {
public:
    // Nothing while the interlocutor is not on the list.
    virtual WatchedQuery<std::optional<Contact>> watchContactByInterlocutor(
        Interlocutor interlocutor)
        = 0;

    // The group conversations, once for each group of the list that they belong to.
    virtual Task<std::vector<Contact>> listConferenceContacts() = 0;
};

struct ListConferenceContactsUseCase {
    std::shared_ptr<ContactsLocalRepository> contacts;

    Task<std::vector<Contact>> operator()() const { return contacts->listConferenceContacts(); }
};
