#pragma once

#include <QQuickItem>

// Takes the keyboard from a text field when the user presses anywhere else inside this item, but
// for buttons that leave it there. Other controls keep it but no longer show it. What lies under
// the pointer gets the press all the same. A field is the focus scope of its editor. Tab goes on
// from the last control, also when that lost the keyboard to a press or because it was disabled, as
// a button that is loading.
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
