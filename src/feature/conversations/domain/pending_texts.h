#pragma once

#include "core/async/stream.h"
#include "core/async/task.h"
#include "feature/conversations/domain/chat_message.h"

// A text that the server hasn't taken yet, or that isn't stored as sent yet.
struct PendingText {
    qint64 id = 0; // rises in the order of writing
    Interlocutor interlocutor;
    QString text;
    QDateTime writtenAt;
    QString messageId; // once the server has taken it

    bool operator==(const PendingText&) const = default;
};

// The texts that the user has written, on their way to the server. They outlive the program, and
// each goes out once, in the order of writing, as soon as there is a connection.
class PendingTexts : public KeptAlive {
protected:
    StreamPublisher<Interlocutor> m_changes;

public:
    // Returns at once: what becomes of the text is seen in its chat.
    virtual void sendTextMessage(const Interlocutor& interlocutor, const QString& text) = 0;

    virtual std::vector<PendingText> pendingMessagesOf(const Interlocutor& interlocutor) const = 0;

    const Stream<Interlocutor> changes = m_changes; // whose texts have changed
};
