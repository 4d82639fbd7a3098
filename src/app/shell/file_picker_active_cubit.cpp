#include "app/shell/file_picker_active_cubit.h"

#include "core/di/service_container.h"

FilePickerActiveCubit::FilePickerActiveCubit(QObject* parent)
    : StateHolder(false, parent)
{
    const auto watchActive = services().build<WatchFilePickerActiveUseCase>();
    m_active = watchActive().subscribe([this](bool isActive) { emit(isActive); });
}
