#pragma once

#include "core/state/state_holder.h"
#include "core/ui/forms/dialog_action_status.h"
#include "feature/participants/domain/remove_participant.h"

// Removes a participant or closes a group after the user has confirmed it.
class RemoveParticipantCubit : public StateHolder<DialogActionStatus::Type> {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(DialogActionStatus::Type state READ state NOTIFY stateChanged)

public:
    explicit RemoveParticipantCubit(QObject* parent = nullptr)
        : StateHolder(DialogActionStatus::None, parent)
    {
    }

    // The text that tells the group about the removal contains `ownName`, the user's own name.
    Q_INVOKABLE void removeGroupParticipant(const Interlocutor& group,
        ParticipantRemovalKind::Type kind, const QString& participant, const QString& ownName);
};
