#pragma once

#include <QGuiApplication>
#include <QPointer>
#include <QQmlEngine>

// An exception that an event's handler lets out would end the program: it stops here.
class Application : public QGuiApplication {
    Q_OBJECT

public:
    using QGuiApplication::QGuiApplication;

    bool notify(QObject* receiver, QEvent* event) override;

    // An exception that crosses these views leaves them broken for good. The program ends then,
    // without destroying them, for that would abort it.
    static void guardViews(QQmlEngine* engine) { guardedViews = engine; }

protected:
    bool event(QEvent* event) override;

private:
    static inline QPointer<QQmlEngine> guardedViews;
};
