#pragma once

#include "core/database/local_database.h"
#include "core/domain/interlocutor.h"

#include <QDateTime>

// A text that the server refused to deliver.
struct RefusedText {
    Interlocutor interlocutor;
    QString text;
    QDateTime writtenAt;
    bool isByStrangerRule = false; // the receiver accepts no messages from strangers
    qint64 id = 0; // increases with each refusal

    bool operator==(const RefusedText&) const = default;
};

struct SentDraft {
    Interlocutor interlocutor;
    QString text;
};

// The unsent text of each chat, and the texts that the server refused.
class MessageDraftRepository : public KeptAlive {
    StreamPublisher<SentDraft> m_sentDrafts;

public:
    explicit MessageDraftRepository(std::shared_ptr<LocalDatabase> database)
        : m_database(std::move(database))
    {
    }

    // Empty if there is no draft.
    Task<QString> loadDraft(Interlocutor interlocutor);

    // Also deletes the refused texts up to `lastReturnedId`: the composer has shown them again, so
    // they are part of the draft or were deleted by the user.
    Task<> saveDraft(Interlocutor interlocutor, QString text, qint64 lastReturnedId = 0);

    // Appends a text that was typed before the draft was loaded.
    Task<> addToDraft(Interlocutor interlocutor, QString text);

    // Deletes a draft that was sent in the background, unless the user has changed it meanwhile. A
    // composer may still show it, so `sentDrafts` publishes it.
    Task<> removeSentDraft(SentDraft draft);
    const Stream<SentDraft> sentDrafts = m_sentDrafts;

    // The refused texts that the composer hasn't shown again yet, in the order of writing.
    WatchedQuery<std::vector<RefusedText>> watchRefusedTexts(Interlocutor interlocutor);

private:
    // A draft that is being stored, or that waits for free disk space.
    struct UnsavedDraft {
        QString text;
        qint64 lastReturnedId = 0;
        int change = 0;
    };

    std::shared_ptr<LocalDatabase> m_database;
    QHash<Interlocutor, UnsavedDraft> m_unsavedDrafts;
    int m_changes = 0;
};
