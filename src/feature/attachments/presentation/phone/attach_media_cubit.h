#pragma once

#include "core/state/state_holder.h"
#include "feature/attachments/domain/transfer_states.h"

#include <QtQml/qqmlregistration.h>

// Sends files that the user chooses on a phone. The state is true while the chat has uploads.
class AttachMediaCubit : public StateHolder<bool> {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(bool state READ state NOTIFY stateChanged)

public:
    explicit AttachMediaCubit(QObject* parent = nullptr)
        : StateHolder(false, parent)
    {
    }

    Q_INVOKABLE void setInterlocutor(const Interlocutor& interlocutor);
    Q_INVOKABLE void attachFile();
    Q_INVOKABLE void pickAndSendGalleryMedia();

private:
    Interlocutor m_interlocutor;
    Subscription m_transfers;
};
