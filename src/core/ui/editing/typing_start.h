#pragma once

#include <QQuickItem>

// Passes the keys that begin a text to an editor that doesn't have the focus yet. A page gets them
// by `Keys.forwardTo` from whatever has it. The input method sees them too: from now on it composes
// letters, such as "ê" from two keys.
class TypingStart : public QQuickItem {
    Q_OBJECT
    QML_ELEMENT

public:
    using QQuickItem::QQuickItem;

Q_SIGNALS:
    void started(); // the page now gives the focus to its editor

protected:
    void keyPressEvent(QKeyEvent* event) override;
};
