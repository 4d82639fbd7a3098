#pragma once

#include "core/async/stream.h"
#include "core/state/state_holder.h"

#include <QtQml/qqmlregistration.h>

// What the program does by itself while somebody is signed in: each handler follows a stream of
// the session for as long as its subscription lives.
class SessionEventsCubit : public StateHolderBase {
    Q_OBJECT
    QML_ELEMENT

public:
    using StateHolderBase::StateHolderBase;

    Q_INVOKABLE void wireSessionEventHandlers();

private:
    std::vector<Subscription> m_handlers;
};
