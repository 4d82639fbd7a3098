/*
 * Declares the reader of stored contacts, which offers a watched lookup of one interlocutor and a
 * single read of the conferences, both on the shared database.
 */
#pragma once

#include "feature/contacts/domain/contacts_local_repository.h"

class ContactsLocalRepositoryImpl : public ContactsLocalRepository {
public:
    explicit ContactsLocalRepositoryImpl(std::shared_ptr<LocalDatabase> database)
        : m_database(std::move(database))
    {
    }

    WatchedQuery<std::optional<Contact>> watchContactByInterlocutor(
        Interlocutor interlocutor) override;
    Task<std::vector<Contact>> listConferenceContacts() override;

private:
    std::shared_ptr<LocalDatabase> m_database;
};
