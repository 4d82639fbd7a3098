#pragma once

#include "core/database/local_database.h"
#include "core/state/state_holder.h"

#include <QtQml/qqmlregistration.h>

// Whether the signed-in user's messages can be stored.
class StorageStatusCubit : public StateHolder<bool> {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(bool state READ state NOTIFY stateChanged)

public:
    explicit StorageStatusCubit(QObject* parent = nullptr);

private:
    Subscription m_database;
};
