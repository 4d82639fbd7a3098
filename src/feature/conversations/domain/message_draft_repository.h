#pragma once

#include "core/database/local_database.h"
#include "core/domain/interlocutor.h"

// What came back to a chat's composer.
struct ReturnedTexts {
    QString text; // all of them, in the order of writing
    bool areByStrangerRule = false; // the receiver takes no messages from strangers

    bool operator==(const ReturnedTexts&) const = default;
};

// What the user has typed in each chat and not sent, and what the server refused of it.
class MessageDraftRepository : public KeptAlive {
public:
    explicit MessageDraftRepository(std::shared_ptr<LocalDatabase> database)
        : m_database(std::move(database))
    {
    }

    // Empty where there is none.
    Task<QString> loadDraft(Interlocutor interlocutor);
    Task<> saveDraft(Interlocutor interlocutor, QString text);

    // How many refused texts wait for the chat's composer.
    WatchedQuery<qint64> watchRefusedTexts(Interlocutor interlocutor);
    // Puts them before what was typed since, in the draft too.
    Task<ReturnedTexts> takeBackRefusedTexts(Interlocutor interlocutor, QString typedSince);

private:
    std::shared_ptr<LocalDatabase> m_database;
};
