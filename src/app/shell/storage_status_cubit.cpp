#include "app/shell/storage_status_cubit.h"

#include "core/di/service_container.h"

StorageStatusCubit::StorageStatusCubit(QObject* parent)
    : StateHolder(true, parent)
    , m_database(services().resolve<LocalDatabase>()->isWritable.subscribe(
          [this](bool isWritable) { emit(isWritable); }))
{
}
