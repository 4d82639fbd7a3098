#pragma once

#include <QPointer>
#include <QQuickItem>

// The keyboard's ways in an area that scrolls: tells where the user or the program takes the focus
// in it, and lets Tab stop at the area itself where it stops at nothing inside. A focus that only
// comes back, from a menu or another window, is no move.
class FocusMoves : public QQuickItem {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(QQuickItem* area MEMBER m_area)
    Q_PROPERTY(bool isScrollable MEMBER m_isScrollable)
    // Of the last move.
    Q_PROPERTY(Qt::FocusReason reason READ reason NOTIFY reasonChanged)

public:
    using QQuickItem::QQuickItem;

    Qt::FocusReason reason() const { return m_reason; }

Q_SIGNALS:
    void reasonChanged();
    void movedTo(QQuickItem* item);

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
