#pragma once

#include "core/async/stream.h"
#include "core/database/local_database.h"
#include "core/domain/interlocutor.h"

#ifndef Q_MOC_RUN
#include <deque>
#endif

// A chat's uploads and downloads. The flags are reset once the chat has reported them to the user.
struct TransferState {
    int uploads = 0; // in progress
    bool hasFailedUpload = false;
    bool hasFailedDownload = false;
    bool isFolderClosed = false; // a download failed because its folder isn't writable
    bool hasSavedFile = false;

    bool operator==(const TransferState&) const = default;
};

// The transfers of all chats during a session. Uploads that the program's end or a sign-out has
// interrupted count as failed at the next sign-in.
class TransferStates : public KeptAlive {
public:
    explicit TransferStates(std::shared_ptr<LocalDatabase> database)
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
    Task<> readInterrupted();
    void set(const Interlocutor& chat, const TransferState& next);
    const ValuePublisher<TransferState>& publisher(const Interlocutor& chat);

    std::shared_ptr<LocalDatabase> m_database;
    bool m_hasReadInterrupted = false;
    std::deque<std::pair<Interlocutor, ValuePublisher<TransferState>>> m_states;
};
