#pragma once

#include <QPointer>
#include <QQuickItem>

// The ground of a dialog that has left the keyboard to who is writing. A press on it takes the
// keyboard, and so does Tab, unless that is used in a dialog above.
class DialogEntrance : public QQuickItem {
    Q_OBJECT
    QML_ELEMENT

public:
    explicit DialogEntrance(QQuickItem* parent = nullptr);

protected:
    void mousePressEvent(QMouseEvent* event) override;
    void itemChange(ItemChange change, const ItemChangeData& data) override;
    bool eventFilter(QObject* window, QEvent* event) override;

private:
    bool isAboveKeyboard() const;

    QPointer<QQuickWindow> m_window;
};
