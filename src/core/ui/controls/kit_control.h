#pragma once

#include <QtQml/qqmlregistration.h>
#ifndef Q_MOC_RUN
#include <QtQuickTemplates2/private/qquickcontrol_p.h>
#endif

// The base of all controls and boxes. It avoids two faults of Qt 6.4's Control. When a screen
// reader starts later, Qt's control loses the accessible role that its view has set, and a plain
// box becomes accessible. When the focus returns from a menu or another window, Qt's control no
// longer knows whether to show its focus frame.
class KitControl : public QQuickControl {
    Q_OBJECT
    QML_ELEMENT

public:
    using QQuickControl::QQuickControl;

protected:
    void accessibilityActiveChanged(bool /*active*/) override { }

    void focusOutEvent(QFocusEvent* event) override
    {
        m_reasonBefore = focusReason();
        QQuickControl::focusOutEvent(event);
    }

    void focusInEvent(QFocusEvent* event) override
    {
        QQuickControl::focusInEvent(event);
        if (event->reason() == Qt::PopupFocusReason
            || event->reason() == Qt::ActiveWindowFocusReason)
            setFocusReason(m_reasonBefore);
    }

private:
    Qt::FocusReason m_reasonBefore = Qt::OtherFocusReason;
};
