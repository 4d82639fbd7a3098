#pragma once

#include "core/di/environment.h"
#include "core/state/state_holder.h"

#include <QtQml/qqmlregistration.h>

// Menu entries for testers, on phones.
class DebugEntriesCubit : public StateHolderBase {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(bool isOffered READ isOffered CONSTANT)

public:
    using StateHolderBase::StateHolderBase;

    bool isOffered() const { return isTest(); }

    // Copies the user's encrypted database to the downloads folder.
    Q_INVOKABLE static void saveDatabaseCopy();

    Q_INVOKABLE void copyPushToken();
};
