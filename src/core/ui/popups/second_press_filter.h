#pragma once

#include <QElapsedTimer>
#include <QPointer>
#include <QQuickItem>

class QQuickPopup;

// Takes away the second press of a double click where the first one has opened a menu, a dialog or
// another page, or has ended what was pressed: it was meant for what lay there before.
class SecondPressFilter : public QQuickItem {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(QString page MEMBER m_page) // the one that is shown

public:
    explicit SecondPressFilter(QQuickItem* parent = nullptr);

protected:
    void itemChange(ItemChange change, const ItemChangeData& data) override;
    bool eventFilter(QObject* window, QEvent* event) override;

private:
    bool isSecond(const QPointerEvent& press) const;
    bool isPressedGone(QPointF place) const;
    QSet<const QQuickPopup*> openPopups() const;

    QPointer<QQuickWindow> m_window;
    QElapsedTimer m_sinceFirst;
    QPointF m_place; // of the first press
    QSet<const QQuickPopup*> m_popups; // that were open then
    QString m_page;
    QString m_pageBefore;
    QPointer<const QQuickItem> m_pressed;
    bool m_hasPressed = false;
    bool m_isTaken = false; // until the button or finger is up
};
