/*
 * Holds one observable state per chat, created when it is first asked for, and keeps a table of
 * the chats whose uploads haven't ended well. Changes pass through set(), which compares the old
 * state with the new one to decide whether the table needs a write. Rows left by an earlier
 * session come back through readInterrupted() as failed uploads.
 */
#include "feature/attachments/domain/transfer_states.h"

#include "core/database/tables/chat_tables.h"

// Whether the next sign-in must report a failed upload if the program ends now.
static bool isUnfinished(const TransferState& state)
{
    // A failure counts as well as a running upload, so the row stays until the flag is cleared.
    return state.uploads > 0 || state.hasFailedUpload;
}

Task<> TransferStates::readInterrupted()
{
    const auto chats = co_await m_database->read([](SqlConnection& connection) {
        QList<Interlocutor> found;
        for (const auto& row : UnfinishedUploadEntityTable::select(connection))
            found.append(row.interlocutor);
        return found;
    });
    for (const Interlocutor& chat : chats)
        change(chat, [](TransferState& state) { state.hasFailedUpload = true; });
}

static void store(SqlConnection& connection, const Interlocutor& chat, bool isUnfinished)
{
    if (isUnfinished) {
        UnfinishedUploadEntityTable::insert(
            connection, UnfinishedUploadEntityCompanion{.interlocutor = chat}, OnConflict::ignore);
    } else {
        UnfinishedUploadEntityTable::remove(connection, "WHERE interlocutor = ?", chat);
    }
}

void TransferStates::set(const Interlocutor& chat, const TransferState& next)
{
    // Takes a copy of the publisher, so a later addition to m_states can't invalidate it. The old
    // value must be compared before state.set() replaces it.
    const ValuePublisher<TransferState> state = publisher(chat);
    if (isUnfinished(next) != isUnfinished(state.value())) {
        // The write isn't awaited, so the new state is published without waiting for the database.
        std::ignore = m_database->writeWhenPossible(
            [=](SqlConnection& connection) { store(connection, chat, isUnfinished(next)); });
    }
    state.set(next);
}

const ValuePublisher<TransferState>& TransferStates::publisher(const Interlocutor& chat)
{
    if (!std::exchange(m_hasReadInterrupted, true))
        std::ignore = readInterrupted(); // reads before this session writes anything
    for (const auto& [known, state] : m_states) {
        if (known == chat)
            return state;
    }
    // A chat that isn't known yet starts with no uploads and no failures.
    return m_states.emplace_back(chat, ValuePublisher(TransferState())).second;
}
