#pragma once

#include "core/async/clock.h"
#include "core/async/newest_request.h"
#include "core/state/state_holder.h"
#include "feature/conversations/domain/message_draft_repository.h"
#include "feature/conversations/domain/pending_texts.h"

#include <QtQml/qqmlregistration.h>

// A composer's text that would freeze the editor. The editor shows only its beginning, and the text
// can't be changed, but sent or removed.
struct LongText {
    Q_GADGET
    QML_VALUE_TYPE(longText)
    Q_PROPERTY(QString beginning MEMBER beginning)
    Q_PROPERTY(bool isFile MEMBER isFile)

public:
    QString beginning; // empty if the whole text is in the editor
    bool isFile = false; // it is too long for a message, so it can only be sent as a file

    bool operator==(const LongText&) const = default;
};

// The composer of one chat: sends its text, and stores it as a draft until then.
class ChatInputViewCubit : public StateHolder<LongText> {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(LongText longText READ state NOTIFY stateChanged)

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

    // Called after every change of the editor's text.
    Q_INVOKABLE void updateDraftText(const QString& text);

    // Pastes a text between `before` and `after`. Returns false if the result isn't too long for
    // the editor, which then pastes the text itself.
    Q_INVOKABLE bool pasteLongText(
        const QString& before, const QString& after, bool isByMiddleButton);
    Q_INVOKABLE void copyText() const;

    // Removes a long text. If it was pasted, the composer gets its former text back.
    Q_INVOKABLE void removeText();
    Q_INVOKABLE void undoPaste(); // does nothing if the long text wasn't pasted

    // Returns false if the text stays in the composer.
    Q_INVOKABLE bool sendComposedText(const QString& text);

Q_SIGNALS:
    // The text must be inserted before the composer's text.
    void textReturned(const QString& text);

    void sendingRefused(bool isByStrangerRule);

private:
    bool isLong() const { return !state().beginning.isEmpty(); }
    void showLongText(const QString& text);

    void showDraft(const QString& draft);
    void returnText(const QString& text);
    void returnRefusedTexts();
    void clear();
    void storeDraft();
    void leave();

    std::shared_ptr<Clock> m_clock;
    std::shared_ptr<MessageDraftRepository> m_drafts;
    std::shared_ptr<PendingTexts> m_pendingTexts;
    Interlocutor m_interlocutor;
    Subscription m_sentDrafts;
    QString m_typedText; // also contains a long text
    std::optional<QString> m_textBeforePaste; // of a long text
    std::optional<QString> m_storedText; // null until the draft is loaded
    qint64 m_lastReturnedId = 0;
    bool m_isShown = false;
    NewestRequest m_loads;
    std::vector<RefusedText> m_refusedTexts;
    Subscription m_refusals;
    Subscription m_saveTimer;
    std::optional<Subscription> m_typingTimer; // set while the user is typing
};
