#include "app/shell/file_picker_active_cubit.h"

#include "core/di/service_container.h"
#include "core/platform/file_picker_service.h"

FilePickerActiveCubit::FilePickerActiveCubit(QObject* parent)
    : StateHolder(false, parent)
{
    m_active = services().resolve<FilePickerService>()->isActive.subscribe(
        [this](bool isActive) { emit(isActive); });
}
