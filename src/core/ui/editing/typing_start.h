#pragma once

#include <QQuickItem>

// Lets the user begin to type while the page's editor doesn't have the focus. The page forwards its
// keys with `Keys.forwardTo`, and the editor gets the keys that type or paste text. The input
// method gets them first, so that it can compose characters, such as "ê" from two keys.
class TypingStart : public QQuickItem {
    Q_OBJECT
    QML_ELEMENT

public:
    using QQuickItem::QQuickItem;

Q_SIGNALS:
    void started(); // the page must give the focus to its editor now

protected:
    void keyPressEvent(QKeyEvent* event) override;
};
