#pragma once

#include "core/async/stream.h"
#include "core/database/local_database.h"
#include "core/domain/interlocutor.h"

#ifndef Q_MOC_RUN
#include <deque>
#endif

// What a chat has to tell about the files that its user sends and saves.
struct TransferState {
    int uploads = 0; // under way
    bool hasFailedUpload = false; // and nobody was told yet
    bool hasFailedDownload = false;
    bool isFolderClosed = false; // for downloads, which is why one has failed
    bool hasSavedFile = false;

    bool operator==(const TransferState&) const = default;
};

// The news of all chats, for as long as somebody is signed in. Files whose way the program's end or
// a sign-out has cut off count as failed at the next sign-in.
class TransferNews : public KeptAlive {
public:
    explicit TransferNews(std::shared_ptr<LocalDatabase> database)
        : m_database(std::move(database))
    {
    }

    const ValueStream<TransferState>& of(const Interlocutor& chat) { return publisher(chat); }

    template <std::invocable<TransferState&> Edit>
    void change(const Interlocutor& chat, Edit edit)
    {
        TransferState next = publisher(chat).value();
        edit(next);
        set(chat, next);
    }

private:
    Task<> takeCutOff();
    void set(const Interlocutor& chat, const TransferState& next);
    const ValuePublisher<TransferState>& publisher(const Interlocutor& chat);

    std::shared_ptr<LocalDatabase> m_database;
    bool m_hasAsked = false; // the database for what was cut off
    std::deque<std::pair<Interlocutor, ValuePublisher<TransferState>>> m_news;
};
