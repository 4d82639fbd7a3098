#pragma once

#include "core/async/clock.h"
#include "core/async/newest_request.h"
#include "core/state/state_holder.h"
#include "feature/conversations/domain/message_draft_repository.h"
#include "feature/conversations/domain/pending_texts.h"

#include <QtQml/qqmlregistration.h>

// The composer of one chat: sends the typed text, and stores it as a draft until then.
class ChatInputViewCubit : public StateHolderBase {
    Q_OBJECT
    QML_ELEMENT

public:
    explicit ChatInputViewCubit(QObject* parent = nullptr);
    ~ChatInputViewCubit() override;

    // Must be called first, and only once.
    Q_INVOKABLE void setChatInputInterlocutor(const Interlocutor& interlocutor)
    {
        m_interlocutor = interlocutor;
    }

    // A composer that becomes visible gets the chat's draft and refused texts. While another page
    // covers the composer, it is empty, because that page may show the same chat.
    Q_INVOKABLE void setShown(bool isShown);

    // Called after every change of the text.
    Q_INVOKABLE void updateDraftText(const QString& text);

    Q_INVOKABLE void sendComposedText(const QString& text);

Q_SIGNALS:
    // The text must be inserted before the composer's text.
    void textReturned(const QString& text);

    void sendingRefused(bool isByStrangerRule);

private:
    void showDraft(const QString& draft);
    void returnRefusedTexts();
    void storeDraft();
    void leave();

    std::shared_ptr<Clock> m_clock;
    std::shared_ptr<MessageDraftRepository> m_drafts;
    std::shared_ptr<PendingTexts> m_pendingTexts;
    Interlocutor m_interlocutor;
    QString m_typedText;
    std::optional<QString> m_storedText; // null until the draft is loaded
    qint64 m_lastReturnedId = 0;
    bool m_isShown = false;
    NewestRequest m_loads;
    std::vector<RefusedText> m_refusedTexts;
    Subscription m_refusals;
    Subscription m_saveTimer;
    std::optional<Subscription> m_typingTimer; // set while the user is typing
};
