/*
 * Runs one removal at a time and publishes its progress and result.
 */
#include "feature/conversations/presentation/remove_conversation_cubit.h"

#include "core/di/service_container.h"
#include "feature/conversations/domain/conversation_list.h"

void RemoveConversationDialogCubit::removeConversationAndHistory(const Interlocutor& interlocutor)
{
    if (state().isProcessing)
        return;
    emit({.isProcessing = true});
    deliver(services().build<RemoveConversationUseCase>()(interlocutor), this, [this](bool isDone) {
        // Also ends the processing, because the field that isn't named falls back to false.
        emit({.hasFailed = !isDone});
        if (isDone)
            Q_EMIT removed();
    });
}
