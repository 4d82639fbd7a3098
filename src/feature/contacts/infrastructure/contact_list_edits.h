#pragma once

#include "core/async/clock.h"
#include "core/messaging/qv_client.h"
#include "feature/contacts/domain/contact_edits.h"
#include "feature/contacts/domain/public_profile.h"
#include "feature/contacts/infrastructure/contact_list_service.h"
#include "feature/contacts/infrastructure/contact_store.h"
#include "feature/contacts/infrastructure/rest_invitations.h"

class ContactListEdits : public ContactEdits {
public:
    ContactListEdits(std::shared_ptr<ContactListService> service,
        std::shared_ptr<ContactStore> store, std::shared_ptr<ContactDirectory> directory,
        std::shared_ptr<PublicProfileRepository> people,
        std::shared_ptr<RestInvitations> invitations, std::shared_ptr<QVClient> client,
        std::shared_ptr<Clock> clock);

    Task<ApiResult<>> addContact(QString number, bool isInvited) override;
    Task<ApiResult<>> addConferenceContact(QString name, QString conferenceId) override;
    Task<ApiResult<>> removeContact(Interlocutor interlocutor) override;
    Task<ApiResult<>> setContactFavourite(Interlocutor interlocutor, bool isFavourite) override;
    Task<ApiResult<>> renameContact(Interlocutor interlocutor, QString newName) override;

private:
    bool isListed(const QString& number) const;
    Task<ApiResult<>> addToList(QString number);
    Task<ApiResult<>> edit(
        QByteArray method, QJsonObject change, WhenOffline whenOffline = WhenOffline::fails);
    // If the reply is lost, waits for the new contact list and checks it with `hasHappened`.
    Task<ApiResult<>> confirmedEdit(
        QByteArray method, QJsonObject change, std::function<bool()> hasHappened);
    Task<bool> waitForList(std::function<bool()> hasHappened);

    std::shared_ptr<ContactListService> m_service;
    std::shared_ptr<ContactStore> m_store;
    std::shared_ptr<ContactDirectory> m_directory;
    std::shared_ptr<PublicProfileRepository> m_people;
    std::shared_ptr<RestInvitations> m_invitations;
    std::shared_ptr<QVClient> m_client;
    std::shared_ptr<Clock> m_clock;
    QSet<QString> m_unconfirmed; // people whose addition got no reply
};
