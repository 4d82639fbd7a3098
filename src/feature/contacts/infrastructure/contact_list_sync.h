#pragma once

#include "core/async/clock.h"
#include "core/messaging/qv_client.h"
#include "core/ui/l10n/language_repository.h"
#include "feature/contacts/infrastructure/contact_list_service.h"
#include "feature/contacts/infrastructure/contact_store.h"

// Keeps the stored contact list up to date. It synchronises after every login, when the server
// announces a newer version, and when the interface language changes, because the service
// translates the names of some groups.
class ContactListSync : public KeptAlive {
public:
    ContactListSync(std::shared_ptr<QVClient> client, std::shared_ptr<ContactListService> service,
        std::shared_ptr<ContactStore> store, std::shared_ptr<LanguageRepository> languages,
        std::shared_ptr<Clock> clock);

    // Runs until the subscription is dropped.
    [[nodiscard]] Subscription start();

private:
    void request(std::optional<qint64> announcedVersion);
    Task<> run();
    Task<std::optional<qint64>> syncOnce(); // returns the stored version; null after a failure

    std::shared_ptr<QVClient> m_client;
    std::shared_ptr<ContactListService> m_service;
    std::shared_ptr<ContactStore> m_store;
    std::shared_ptr<LanguageRepository> m_languages;
    std::shared_ptr<Clock> m_clock;

    bool m_isRunning = false;
    bool m_isRequested = false; // synchronise even if no newer version is announced
    qint64 m_announcedVersion = 0;
    std::chrono::seconds m_retryDelay{10};
    Subscription m_retry;
};
