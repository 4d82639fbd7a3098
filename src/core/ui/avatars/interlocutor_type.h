#pragma once

#include "core/domain/interlocutor.h"

#include <QtQml/qqml.h>

// Lets views declare properties of the type `interlocutor`.
struct InterlocutorForViews {
    Q_GADGET
    QML_FOREIGN(Interlocutor)
    QML_VALUE_TYPE(interlocutor)
};
