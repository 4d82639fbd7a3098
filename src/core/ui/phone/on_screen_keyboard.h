#pragma once

#include <QPointer>
#include <QQuickWindow>
#include <QTimer>
#include <QtQml/qqmlregistration.h>

// Whether the keyboard on a phone's screen is open. Some say it, others only take their room from
// the window while a field has the cursor.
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
    int m_fullHeight = 0; // the most that lasted at this width; 0 while it is unknown
    QTimer m_heightTimer;
    bool m_isOpen = false;
    QTimer m_farewell;
};
