#pragma once

#include "company/contact_lists.h"
#include "wire.h"

class MessagingServer;
struct Session;

// Creates and closes group conversations, and changes their members at the request of clients.
class Conferences {
public:
    Conferences(Company& company, ContactLists& contacts, MessagingServer& server)
        : m_company(company)
        , m_contacts(contacts)
        , m_server(server)
    {
    }

    // Returns false if the packet isn't about conferences.
    bool handle(Session& session, const Frame& frame);

    // Both functions notify all members that the conference has after the change.
    void changeMembers(Conference& conference, const QList<quint32>& members);
    void changeAdmins(Conference& conference, const QList<quint32>& admins);

private:
    void create(Session& session, const FieldReader& request);
    void leave(Conference& conference, quint32 member);
    void remove(Conference& conference, quint32 member, quint32 admin);
    void close(Conference& conference);
    void forgetContact(quint32 owner, quint64 conference);

    Company& m_company;
    ContactLists& m_contacts;
    MessagingServer& m_server;
};
