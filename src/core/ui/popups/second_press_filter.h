#pragma once

#include <QElapsedTimer>
#include <QPointer>
#include <QQuickItem>

// Takes away the second press of a double click where the first one has opened a menu, a dialog or
// another page, or has ended what was pressed: it was meant for what lay there before.
class SecondPressFilter : public QQuickItem {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(QQuickItem* overlay READ overlay WRITE setOverlay REQUIRED) // of its window
    Q_PROPERTY(QString page MEMBER m_page) // the one that is shown

public:
    explicit SecondPressFilter(QQuickItem* parent = nullptr);

    QQuickItem* overlay() const { return m_overlay; }
    void setOverlay(QQuickItem* overlay);

protected:
    bool eventFilter(QObject* window, QEvent* event) override;

private:
    bool isSecond(const QPointerEvent& press) const;
    bool isPressedGone(QPointF place) const;
    QSet<const QObject*> openPopups() const;

    QPointer<QQuickItem> m_overlay;
    QPointer<QQuickWindow> m_window;
    QElapsedTimer m_sinceFirst;
    QPointF m_place; // of the first press
    QSet<const QObject*> m_popups; // that were open then
    QString m_page;
    QString m_pageBefore;
    QPointer<const QQuickItem> m_pressed;
    bool m_hasPressed = false;
    bool m_isTaken = false; // until the button or finger is up
};
