#pragma once

#include <QPointer>
#include <QQuickItem>

// The background of a dialog. If the dialog has opened without taking the focus, the user can move
// the focus into it by clicking the background or pressing Tab, or with Enter or Space while no
// text field has the focus. The topmost dialog gets Escape wherever the focus is. Also delivers
// wheel events to popups above a dialog, because Qt 6.4 blocks them.
class DialogBackground : public QQuickItem {
    Q_OBJECT
    QML_ELEMENT

public:
    explicit DialogBackground(QQuickItem* parent = nullptr);

Q_SIGNALS:
    void escapePressed();

protected:
    void mousePressEvent(QMouseEvent* event) override;
    void itemChange(ItemChange change, const ItemChangeData& data) override;
    bool eventFilter(QObject* watched, QEvent* event) override;

private:
    bool isAboveFocus() const;
    bool isPopupAt(QPointF place) const;

    QPointer<QQuickItem> m_dialog;
    QPointer<QQuickWindow> m_window;
};
