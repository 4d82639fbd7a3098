#pragma once

#include "core/async/stream.h"
#include "core/state/state_holder.h"

#include <QtQml/qqmlregistration.h>

// Whether a dialog of the system stands over the window.
class FilePickerActiveCubit : public StateHolder<bool> {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(bool state READ state NOTIFY stateChanged)

public:
    explicit FilePickerActiveCubit(QObject* parent = nullptr);

private:
    Subscription m_active;
};
