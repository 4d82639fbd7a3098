#pragma once

#include "core/async/clock.h"
#include "core/messaging/qv_client.h"
#include "core/ui/l10n/language_repository.h"
#include "feature/contacts/infrastructure/contact_list_service.h"
#include "feature/contacts/infrastructure/contact_store.h"

// Keeps the stored contact list in step with the service: after every login, whenever the server
// announces a newer version, and in the language of the window, which some groups have names in.
class ContactListSync : public KeptAlive {
public:
    ContactListSync(std::shared_ptr<QVClient> client, std::shared_ptr<ContactListService> service,
        std::shared_ptr<ContactStore> store, std::shared_ptr<LanguageRepository> languages,
        std::shared_ptr<Clock> clock);

    // Until the subscription ends.
    [[nodiscard]] Subscription start();

private:
    void request(std::optional<qint64> announcedVersion);
    Task<> run();
    Task<std::optional<qint64>> syncOnce(); // gives the version that is stored then

    std::shared_ptr<QVClient> m_client;
    std::shared_ptr<ContactListService> m_service;
    std::shared_ptr<ContactStore> m_store;
    std::shared_ptr<LanguageRepository> m_languages;
    std::shared_ptr<Clock> m_clock;

    bool m_isRunning = false;
    bool m_isWanted = false; // whatever the version
    qint64 m_announced = 0;
    std::chrono::seconds m_retryDelay{10};
    Subscription m_retry;
};
