#pragma once

#include <QPointer>
#include <QQuickWindow>
#include <QTimer>
#include <QtQml/qqmlregistration.h>

// Whether the phone's on-screen keyboard is open. Some keyboards don't report this. They are
// detected because the window gets shorter while a field has the focus.
class OnScreenKeyboard : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_SINGLETON
    Q_PROPERTY(bool isOpen READ isOpen NOTIFY isOpenChanged)

public:
    OnScreenKeyboard();

    bool isOpen() const { return m_isOpen; }

Q_SIGNALS:
    void isOpenChanged();

protected:
    bool eventFilter(QObject* window, QEvent* event) override;

private:
    void followWindow(QWindow* window);
    bool isFieldFocused() const;
    bool fillsScreen() const;
    void rememberHeight();
    void follow();

    QPointer<QQuickWindow> m_window;
    QSize m_size;
    int m_fullHeight = 0; // of the window without the keyboard; 0 if unknown
    QTimer m_heightTimer;
    bool m_isOpen = false;
    QTimer m_closeDelay;
};
