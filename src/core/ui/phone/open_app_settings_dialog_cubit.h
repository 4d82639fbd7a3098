#pragma once

#include "core/platform/desktop/app_settings.h"
#include "core/state/state_holder.h"

#include <QtQml/qqmlregistration.h>

class OpenAppSettingsDialogCubit : public StateHolderBase {
    Q_OBJECT
    QML_ELEMENT

public:
    using StateHolderBase::StateHolderBase;

    // False when the system has none.
    Q_INVOKABLE static bool openSettings() { return openAppSettings(); }
};
