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

    // Ends the program if an exception passes through the QML views of `engine`, because QML can't
    // recover from it. The views aren't destroyed then, because that would abort the program.
    static void guardViews(QQmlEngine* engine) { guardedViews = engine; }

    // Ends the program in order, so that everything typed is stored, when the desktop's session
    // ends, its terminal closes or Ctrl+C is pressed there.
    void endOnSignals();

protected:
    bool event(QEvent* event) override;

private:
    static inline QPointer<QQmlEngine> guardedViews;
};
