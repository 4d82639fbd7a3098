#pragma once

#include "core/async/clock.h"
#include "core/async/newest_answer.h"
#include "core/state/state_holder.h"
#include "feature/conversations/domain/message_draft_repository.h"
#include "feature/conversations/domain/pending_texts.h"

#include <QtQml/qqmlregistration.h>

// The composer of one chat: sends what is typed there, and keeps it until then.
class ChatInputViewCubit : public StateHolderBase {
    Q_OBJECT
    QML_ELEMENT

public:
    explicit ChatInputViewCubit(QObject* parent = nullptr);
    ~ChatInputViewCubit() override;

    // Called once, first.
    Q_INVOKABLE void setChatInputInterlocutor(const Interlocutor& interlocutor)
    {
        m_interlocutor = interlocutor;
    }

    // A composer that comes into sight gets what was left in the chat, and what was refused. One
    // that another page covers is empty: that page may be the same chat.
    Q_INVOKABLE void setShown(bool isShown);

    // Told every change of the text.
    Q_INVOKABLE void updateDraftText(const QString& text);

    Q_INVOKABLE void sendComposedText(const QString& text);

Q_SIGNALS:
    // To be put before what the composer has.
    void textReturned(const QString& text);

    void sendingRefused(bool isByStrangerRule);

private:
    void takeDraft(const QString& draft);
    void takeRefusedTexts();
    void storeDraft();
    void leave();

    std::shared_ptr<Clock> m_clock;
    std::shared_ptr<MessageDraftRepository> m_drafts;
    std::shared_ptr<PendingTexts> m_pendingTexts;
    Interlocutor m_interlocutor;
    QString m_typedText;
    std::optional<QString> m_storedText; // nothing until the draft is here
    qint64 m_lastReturnedId = 0;
    bool m_isShown = false;
    NewestAnswer m_loads;
    std::vector<RefusedText> m_refusedTexts;
    Subscription m_refusals;
    Subscription m_quietTime;
    std::optional<Subscription> m_pause; // until the user has stopped writing
};
