#pragma once

#include "core/state/state_holder.h"
#include "feature/conversations/domain/conversation_list.h"

#include <QtQml/qqmlregistration.h>

// The number of conversations whose newest message the user hasn't read.
class UnreadBadgeCubit : public StateHolder<int> {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(int state READ state NOTIFY stateChanged)

public:
    explicit UnreadBadgeCubit(QObject* parent = nullptr);

private:
    std::shared_ptr<ConversationList> m_list;
    Subscription m_changes;
};
