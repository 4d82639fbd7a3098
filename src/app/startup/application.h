#pragma once

#include <QGuiApplication>
#include <QPointer>
#include <QQmlEngine>

// Catches exceptions from event handlers, which would otherwise end the program.
class Application : public QGuiApplication {
    Q_OBJECT

public:
    using QGuiApplication::QGuiApplication;

    bool notify(QObject* receiver, QEvent* event) override;

    // QML can't recover from an exception that passes through it. The program then ends without
    // destroying the views, because destroying them would abort it.
    static void guardViews(QQmlEngine* engine) { guardedViews = engine; }

protected:
    bool event(QEvent* event) override;

private:
    static inline QPointer<QQmlEngine> guardedViews;
};
