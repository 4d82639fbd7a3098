#pragma once

#include <QPointer>
#include <QQuickItem>

// Tells where the user or the program takes the keyboard within an area. A focus that only comes
// back, from a menu or another window, is no move.
class FocusMoves : public QQuickItem {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(QQuickItem* area MEMBER m_area)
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

private:
    void follow();

    QQuickItem* m_area = nullptr;
    QPointer<QQuickItem> m_last;
    Qt::FocusReason m_reason = Qt::OtherFocusReason;
    QMetaObject::Connection m_following;
};
