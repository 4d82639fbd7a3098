#pragma once

#include "core/async/clock.h"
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

    // Brings what was left there. Called once.
    Q_INVOKABLE void setChatInputInterlocutor(const Interlocutor& interlocutor);

    // Told every change of the text.
    Q_INVOKABLE void updateDraftText(const QString& text);

    Q_INVOKABLE void sendComposedText(const QString& text);

    // Refused texts come back while the composer is in sight.
    Q_INVOKABLE void setShown(bool isShown);

Q_SIGNALS:
    // To be put before what the composer has.
    void textReturned(const QString& text);

    void sendingRefused(bool isByStrangerRule);

private:
    void takeDraft(const QString& draft);
    void takeRefusedTexts();
    void storeDraft();

    std::shared_ptr<Clock> m_clock;
    std::shared_ptr<MessageDraftRepository> m_drafts;
    std::shared_ptr<PendingTexts> m_pendingTexts;
    Interlocutor m_interlocutor;
    QString m_typedText;
    std::optional<QString> m_storedText; // nothing until the draft is here
    std::vector<RefusedText> m_refusedTexts;
    qint64 m_lastReturnedId = 0;
    bool m_isShown = false;
    Subscription m_refusals;
    Subscription m_quietTime;
};
