#pragma once

#include "core/platform/desktop/app_settings.h"
#include "core/state/state_holder.h"

#include <QtQml/qqmlregistration.h>

class OpenAppSettingsDialogCubit : public StateHolderBase {
    Q_OBJECT
    QML_ELEMENT

public:
    using StateHolderBase::StateHolderBase;

    // Returns false if the system has no such settings.
    Q_INVOKABLE static bool openSettings() { return openAppSettings(); }
};
