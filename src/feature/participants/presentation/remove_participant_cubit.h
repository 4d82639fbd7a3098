#pragma once

#include "core/state/state_holder.h"
#include "core/ui/forms/dialog_action_status.h"
#include "feature/participants/domain/remove_participant.h"

// Behind the question whether somebody shall leave a group conversation.
class RemoveParticipantCubit : public StateHolder<DialogActionStatus::Type> {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(DialogActionStatus::Type state READ state NOTIFY stateChanged)

public:
    explicit RemoveParticipantCubit(QObject* parent = nullptr)
        : StateHolder(DialogActionStatus::None, parent)
    {
    }

    // The user's own name goes into the note that the group reads.
    Q_INVOKABLE void removeGroupParticipant(const Interlocutor& group,
        ParticipantRemovalKind::Type kind, const QString& participant, const QString& ownName);
};
