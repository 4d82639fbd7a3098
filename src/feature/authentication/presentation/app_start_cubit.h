#pragma once

#include <QtQml/qqmlregistration.h>

#include <QObject>

// Stands in the root view: with it the start-up sign-in begins.
class AppStartCubit : public QObject {
    Q_OBJECT
    QML_ELEMENT

public:
    explicit AppStartCubit(QObject* parent = nullptr);
};
