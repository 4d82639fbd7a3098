#pragma once

#include "core/state/state_holder.h"
#include "feature/attachments/domain/message_previews.h"

// The previews of a message's attachments. A chat reuses its rows, so the message can change.
class PeeksCubit : public StateHolder<MessagePreviews> {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(MessagePreviews state READ state NOTIFY stateChanged)

public:
    explicit PeeksCubit(QObject* parent = nullptr);

    // With `isTextShown`, the text is already visible and stays until the previews replace it.
    Q_INVOKABLE void requestPeeks(
        const QString& text, const QList<MessageAttachment>& attachments, bool isTextShown);

    // Loading stops while the message is hidden, and continues when it is visible again.
    Q_INVOKABLE void setShown(bool isShown);

private:
    void loadMissing();
    void show();

    std::shared_ptr<LinkPreviews> m_previews;
    std::shared_ptr<Clock> m_clock;
    QString m_text;
    QList<MessageAttachment> m_attachments;
    QHash<QString, PeekState> m_states; // by link
    QHash<QString, Subscription> m_loads; // by link
    bool m_isLate = false;
    Subscription m_loadTimer;
    Subscription m_lateTimer;
};
