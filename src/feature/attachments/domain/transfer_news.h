#pragma once

#include "core/async/stream.h"
#include "core/domain/interlocutor.h"

#ifndef Q_MOC_RUN
#include <deque>
#endif

// What a chat has to tell about the files that its user sends and saves.
struct TransferState {
    int uploads = 0; // under way
    bool hasFailedUpload = false; // and nobody was told yet
    bool hasFailedDownload = false;

    bool operator==(const TransferState&) const = default;
};

// The news of all chats, for as long as somebody is signed in.
class TransferNews {
public:
    const ValueStream<TransferState>& of(const Interlocutor& chat) { return publisher(chat); }

    template <std::invocable<TransferState&> Edit>
    void change(const Interlocutor& chat, Edit edit)
    {
        const ValuePublisher<TransferState> news = publisher(chat);
        TransferState next = news.value();
        edit(next);
        news.set(next);
    }

private:
    const ValuePublisher<TransferState>& publisher(const Interlocutor& chat)
    {
        for (const auto& [known, news] : m_news) {
            if (known == chat)
                return news;
        }
        return m_news.emplace_back(chat, ValuePublisher(TransferState())).second;
    }

    std::deque<std::pair<Interlocutor, ValuePublisher<TransferState>>> m_news;
};
