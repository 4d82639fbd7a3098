#pragma once

#include "core/state/state_holder.h"
#include "feature/attachments/domain/message_previews.h"

// The previews of one message's attachments. Rows of a chat show one message after the other.
class PeeksCubit : public StateHolder<MessagePreviews> {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(MessagePreviews state READ state NOTIFY stateChanged)

public:
    explicit PeeksCubit(QObject* parent = nullptr);

    // A text that was shown before its attachments were known stays until they show.
    Q_INVOKABLE void requestPeeks(
        const QString& text, const QList<MessageAttachment>& attachments, bool isTextShown);

    // What isn't in sight waits for nothing. When it is back, more may be known.
    Q_INVOKABLE void setShown(bool isShown);

private:
    void loadMissing();
    void show();

    std::shared_ptr<LinkPreviews> m_previews;
    std::shared_ptr<Clock> m_clock;
    QString m_text;
    QList<MessageAttachment> m_attachments;
    QHash<QString, PeekState> m_states; // by link
    QHash<QString, Subscription> m_loads; // likewise
    bool m_isLate = false;
    Subscription m_firstLook;
    Subscription m_lateness;
};
