#pragma once

#include <QPointer>
#include <QQuickItem>

// Reports when the user or the program moves the focus in a scrollable area, but not when the focus
// returns from a menu or another window. Lets Tab stop at the area itself if it contains no
// control.
class FocusMoves : public QQuickItem {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(QQuickItem* area MEMBER m_area)
    Q_PROPERTY(bool isScrollable MEMBER m_isScrollable)
    // The reason of the last move.
    Q_PROPERTY(Qt::FocusReason reason READ reason NOTIFY reasonChanged)

public:
    using QQuickItem::QQuickItem;

    Qt::FocusReason reason() const { return m_reason; }

Q_SIGNALS:
    void reasonChanged();
    void movedTo(QQuickItem* item);
    void pointerUsed(); // a mouse or a finger, anywhere in the window

protected:
    void itemChange(ItemChange change, const ItemChangeData& data) override;
    bool eventFilter(QObject* window, QEvent* event) override;

private:
    void follow();

    QQuickItem* m_area = nullptr;
    bool m_isScrollable = false;
    QPointer<QQuickItem> m_last;
    Qt::FocusReason m_reason = Qt::OtherFocusReason;
    QPointer<QQuickWindow> m_window;
};
