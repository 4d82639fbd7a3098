#pragma once

#include "company/contact_lists.h"
#include "wire.h"

class MessagingServer;
struct Session;

// What people do with group conversations: they make, leave and close them, and remove others.
class GroupConversations {
public:
    GroupConversations(Company& company, ContactLists& contacts, MessagingServer& server)
        : m_company(company)
        , m_contacts(contacts)
        , m_server(server)
    {
    }

    // False for packets of another kind.
    bool answer(Session& session, const Frame& frame);

    // Tells it to everybody who is a member then.
    void changeMembers(Group& group, const QList<quint32>& members);
    void changeAdmins(Group& group, const QList<quint32>& admins);

private:
    void create(Session& session, const FieldReader& wish);
    void leave(Group& group, quint32 member);
    void remove(Group& group, quint32 member, quint32 admin);
    void close(Group& group);
    void forgetContact(quint32 owner, quint64 group);

    Company& m_company;
    ContactLists& m_contacts;
    MessagingServer& m_server;
};
