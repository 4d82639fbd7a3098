#pragma once

#include "core/async/clock.h"
#include "core/database/local_database.h"
#include "core/database/session/database_password_store.h"
#include "core/database/session/last_message_id_store.h"

// Keeps the id of the user's last message in the keyring up to date. Also restores the database's
// password if the keyring has lost it.
class LastMessageIdSaver {
public:
    LastMessageIdSaver(quint32 userNumber, LocalDatabase& database,
        std::shared_ptr<LastMessageIdStore> store, std::shared_ptr<DatabasePasswordStore> passwords,
        std::shared_ptr<Clock> clock);
    LastMessageIdSaver(const LastMessageIdSaver&) = delete;
    LastMessageIdSaver& operator=(const LastMessageIdSaver&) = delete;
    // Saves a waiting id at once.
    ~LastMessageIdSaver();

private:
    struct Writer;

    void save();

    std::shared_ptr<Writer> m_writer;
    std::shared_ptr<Clock> m_clock;
    std::optional<QString> m_newest;
    bool m_isWaiting = false; // m_newest isn't saved yet
    Subscription m_timer;
    Subscription m_newestId;
};
