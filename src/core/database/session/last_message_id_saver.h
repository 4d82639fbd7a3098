#pragma once

#include "core/async/clock.h"
#include "core/database/local_database.h"
#include "core/database/session/database_password_store.h"
#include "core/database/session/last_message_id_store.h"

// Keeps the stored id of the user's last message up to date for as long as it lives, and sees to it
// that the database's password is still beside it.
class LastMessageIdSaver {
public:
    LastMessageIdSaver(quint32 userNumber, LocalDatabase& database,
        std::shared_ptr<LastMessageIdStore> store, std::shared_ptr<DatabasePasswordStore> passwords,
        std::shared_ptr<Clock> clock);
    LastMessageIdSaver(const LastMessageIdSaver&) = delete;
    LastMessageIdSaver& operator=(const LastMessageIdSaver&) = delete;
    // Saves at once what it was still waiting with.
    ~LastMessageIdSaver();

private:
    struct Writer;

    void save();

    std::shared_ptr<Writer> m_writer;
    std::shared_ptr<Clock> m_clock;
    std::optional<QString> m_newest;
    bool m_isWaiting = false; // the newest one is still to be saved
    Subscription m_timer;
    Subscription m_newestId;
};
