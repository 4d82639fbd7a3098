#pragma once

#include "core/state/state_holder.h"

#include <QtQml/qqmlregistration.h>

// The version of the program, and a link to its website.
class AboutPageCubit : public StateHolder<QString> {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(QString version READ state NOTIFY stateChanged)

public:
    explicit AboutPageCubit(QObject* parent = nullptr);

    Q_INVOKABLE static void openBusinessInfoPage();
};
