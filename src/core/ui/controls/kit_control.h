#pragma once

#include <QtQml/qqmlregistration.h>
#ifndef Q_MOC_RUN
#include <QtQuickTemplates2/private/qquickcontrol_p.h>
#endif

// What the kit's controls and boxes are made of. Qt 6.4's own control forgets the role that its
// view gave it, and becomes one without being any, when a screen reader starts after it was built.
// It also forgets, while a menu or another window is open, whether it showed its focus.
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
