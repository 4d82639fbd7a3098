#pragma once

#include <QGuiApplication>

// An exception that an event's handler lets out would end the program: it stops here.
class Application : public QGuiApplication {
    Q_OBJECT

public:
    using QGuiApplication::QGuiApplication;

    bool notify(QObject* receiver, QEvent* event) override;
};
