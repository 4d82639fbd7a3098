#pragma once

#include "core/api/api_http_client.h"
#include "core/async/clock.h"
#include "core/messaging/qv_client.h"
#include "feature/contacts/domain/contact_directory.h"
#include "feature/contacts/domain/contact_edits.h"
#include "feature/contacts/infrastructure/server_notifications.h"
#include "feature/contacts/infrastructure/temporary_contacts.h"

// The REST client of the notification centre, which stores what the user did with a notification.
struct NotificationStateService {
    ApiHttpClient http;
    quint32 ownNumber = 0;

    Task<ApiResult<>> setState(
        QString notificationId, QString state, WhenOffline whenOffline = WhenOffline::fails) const;
};

class AnnouncedInvitations : public ContactInvitations {
public:
    AnnouncedInvitations(std::shared_ptr<QVClient> client,
        std::shared_ptr<ContactDirectory> directory, std::shared_ptr<ContactEdits> edits,
        std::shared_ptr<TemporaryContacts> people,
        std::shared_ptr<NotificationStateService> notifications, std::shared_ptr<Clock> clock);

    // Runs until the subscription is dropped.
    [[nodiscard]] Subscription start();

    Task<ApiResult<>> acceptContactInvitation(ContactInvitation invitation) override;
    Task<ApiResult<>> rejectContactInvitation(ContactInvitation invitation) override;

private:
    void add(const ServerNotifications& notifications);
    void update();
    void markAnswered(const QString& notificationId);

    std::shared_ptr<QVClient> m_client;
    std::shared_ptr<ContactDirectory> m_directory;
    std::shared_ptr<ContactEdits> m_edits;
    std::shared_ptr<TemporaryContacts> m_people;
    std::shared_ptr<NotificationStateService> m_notifications;
    std::shared_ptr<Clock> m_clock;
    QList<ContactInvitation> m_invitations; // includes answered ones
    QList<ContactInvitation> m_new; // not in `arrived` yet
    bool m_isUpdatePending = false;
    Subscription m_updating;
    QSet<QString> m_answered;
    QSet<qint64> m_strangers; // senders whose names have been requested
};
