#pragma once

#include "core/di/environment.h"
#include "core/state/state_holder.h"

#include <QtQml/qqmlregistration.h>

// What the menu of phones has for testers.
class DebugEntriesCubit : public StateHolderBase {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(bool isOffered READ isOffered CONSTANT)

public:
    using StateHolderBase::StateHolderBase;

    bool isOffered() const { return isTest(); }

    // Of the signed-in user's messages, encrypted as they are, in the folder for downloads.
    Q_INVOKABLE static void saveDatabaseCopy();

    Q_INVOKABLE void copyPushToken();
};
