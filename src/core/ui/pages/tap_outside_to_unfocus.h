#pragma once

#include <QQuickItem>

// Removes the focus from a text field when the user presses anywhere else inside this item, except
// on buttons that leave it there. Other controls keep the focus, but no longer show it. The pressed
// item still gets the event. Tab continues from the last control, even if that has lost the focus
// by a press or because it was disabled, such as a loading button.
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
