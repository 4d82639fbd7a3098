#pragma once

#include "core/platform/file_picker_service.h"
#include "core/state/state_holder.h"

#include <QtQml/qqmlregistration.h>

struct WatchFilePickerActiveUseCase {
    std::shared_ptr<FilePickerService> files;

    const ValueStream<bool>& operator()() const { return files->isActive; }
};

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
