#include "feature/profile/presentation/status_picker_cubit.h"

#include "core/di/service_container.h"

StatusPickerCubit::StatusPickerCubit(QObject* parent)
    : StateHolder({}, parent)
    , m_ownPresence(services().resolve<OwnPresence>())
{
    m_shown = m_ownPresence->shown.subscribe(
        [this](const OwnStatus& own) { emit({own.status, own.isChanging, own.reported}); });
}
