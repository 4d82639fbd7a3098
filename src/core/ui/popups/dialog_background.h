#pragma once

#include <QPointer>
#include <QQuickItem>

// The ground of a dialog, which may have left the keyboard to who is writing below it. Then a press
// on it takes the keyboard, and so does Tab, or Enter where nobody is writing. Escape is for the
// dialog on top, wherever the keyboard is, and the wheel for what lies under the pointer: Qt 6.4
// keeps it from all that has opened above a dialog.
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
