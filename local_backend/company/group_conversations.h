#pragma once

#include "company/contact_lists.h"
#include "wire.h"

class MessagingServer;
struct Session;

// Creates and closes group conversations, and changes their members at the request of clients.
class GroupConversations {
public:
    GroupConversations(Company& company, ContactLists& contacts, MessagingServer& server)
        : m_company(company)
        , m_contacts(contacts)
        , m_server(server)
    {
    }

    // Returns false if the packet isn't about groups.
    bool handle(Session& session, const Frame& frame);

    // Both functions notify all members that the group has after the change.
    void changeMembers(Group& group, const QList<quint32>& members);
    void changeAdmins(Group& group, const QList<quint32>& admins);

private:
    void create(Session& session, const FieldReader& request);
    void leave(Group& group, quint32 member);
    void remove(Group& group, quint32 member, quint32 admin);
    void close(Group& group);
    void forgetContact(quint32 owner, quint64 group);

    Company& m_company;
    ContactLists& m_contacts;
    MessagingServer& m_server;
};
