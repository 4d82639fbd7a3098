#pragma once

#include "core/database/local_database.h"
#include "core/domain/interlocutor.h"

#include <QDateTime>

// A text that the server doesn't deliver.
struct RefusedText {
    Interlocutor interlocutor;
    QString text;
    QDateTime writtenAt;
    bool isByStrangerRule = false; // the receiver takes no messages from strangers
    qint64 id = 0; // rises with each refusal

    bool operator==(const RefusedText&) const = default;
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

    // The refused texts up to this id have come back: they are part of the draft, or the user has
    // removed them.
    Task<> saveDraft(Interlocutor interlocutor, QString text, qint64 lastReturnedId = 0);

    // For a text that was typed while the draft was not there yet.
    Task<> addToDraft(Interlocutor interlocutor, QString text);

    // Those that have not come back yet, in the order of writing.
    WatchedQuery<std::vector<RefusedText>> watchRefusedTexts(Interlocutor interlocutor);

private:
    // A draft that is just being stored, or waits for room on the disk.
    struct Unstored {
        QString text;
        qint64 lastReturnedId = 0;
        int change = 0;
    };

    std::shared_ptr<LocalDatabase> m_database;
    QHash<Interlocutor, Unstored> m_unstored;
    int m_changes = 0;
};
