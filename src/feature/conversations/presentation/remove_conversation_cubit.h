/*
 * Lets a dialog start a removal, show its progress or failure from the state, and react to success
 * through a signal.
 */
#pragma once

#include "core/domain/interlocutor.h"
#include "core/state/state_holder.h"

#include <QtQml/qqmlregistration.h>

struct RemoveConversationState {
    Q_GADGET
    QML_VALUE_TYPE(removeConversationState)
    Q_PROPERTY(bool isProcessing MEMBER isProcessing)
    Q_PROPERTY(bool hasFailed MEMBER hasFailed)

public:
    bool isProcessing = false;
    /* Goes back to false when another attempt starts, so it is never true together with
       isProcessing. */
    bool hasFailed = false;

    bool operator==(const RemoveConversationState&) const = default;
};

class RemoveConversationDialogCubit : public StateHolder<RemoveConversationState> {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(RemoveConversationState state READ state NOTIFY stateChanged)

public:
    explicit RemoveConversationDialogCubit(QObject* parent = nullptr)
        : StateHolder({}, parent)
    {
    }

    Q_INVOKABLE void removeConversationAndHistory(const Interlocutor& interlocutor);

Q_SIGNALS:
    /* Emitted after the state is updated, and not on failure. */
    void removed();
};
