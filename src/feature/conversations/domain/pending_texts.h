#pragma once

#include "core/async/stream.h"
#include "core/async/task.h"
#include "core/messaging/protocol/server_packets.h"
#include "feature/conversations/domain/chat_message.h"

// A text that the server hasn't accepted yet, or that isn't stored as sent yet.
struct PendingText {
    qint64 id = 0; // increases in the order of writing
    Interlocutor interlocutor;
    QString text;
    QDateTime writtenAt;
    QString messageId; // empty until the server has accepted the text

    bool operator==(const PendingText&) const = default;
};

// Whether the text is too long for a message.
inline bool isTooLongToSend(const QString& text)
{
    return text.toUtf8().size() > maxTextSize;
}

// Sends the texts that the user writes: each once, in the order of writing, as soon as there is a
// connection. Unsent texts survive a restart of the program.
class PendingTexts : public KeptAlive {
protected:
    StreamPublisher<Interlocutor> m_changes;

public:
    // Returns at once. The text's chat shows whether it was sent. A text that is too long returns
    // to the chat's composer.
    virtual void sendTextMessage(const Interlocutor& interlocutor, const QString& text) = 0;

    virtual std::vector<PendingText> pendingMessagesOf(const Interlocutor& interlocutor) const = 0;

    // Publishes the conversation whose pending texts have changed.
    const Stream<Interlocutor> changes = m_changes;
};
