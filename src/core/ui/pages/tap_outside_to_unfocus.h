#pragma once

#include <QQuickItem>

// Removes the focus from a text field when the user presses elsewhere inside this item, except on
// some buttons. Other controls keep the focus, but no longer show it. The pressed item still gets
// the event. The next Tab continues from the last focused control, even if a press has removed its
// focus or the control was disabled, such as a loading button.
class TapOutsideToUnfocus : public QQuickItem {
    Q_OBJECT
    QML_ELEMENT

public:
    explicit TapOutsideToUnfocus(QQuickItem* parent = nullptr);

protected:
    bool childMouseEventFilter(QQuickItem* item, QEvent* event) override;
    void mousePressEvent(QMouseEvent* event) override;
    void keyPressEvent(QKeyEvent* event) override;

private:
    void unfocus(QPointF scenePosition) const;
};
