#pragma once

#include <QElapsedTimer>
#include <QPointer>
#include <QQuickItem>

// Takes away the second press of a double click where the first one has opened a menu, a dialog or
// another page, or has ended what was pressed: it was meant for what lay there before. The same
// holds for Enter or Space pressed twice.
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
    // What was there when something was pressed.
    struct Press {
        QElapsedTimer since;
        QSet<const QObject*> popups = {}; // that were open
        QString page = {};
        QPointer<const QQuickItem> item = {};
    };

    Press recordPress(const QQuickItem* item) const;
    bool hasOpenedSomething(const Press& press) const;
    bool isSecond(const QPointerEvent& press) const;
    bool isSecond(const QKeyEvent& press);
    bool isFirstItemGone(QPointF place) const;
    QSet<const QObject*> openPopups() const;

    QPointer<QQuickItem> m_overlay;
    QPointer<QQuickWindow> m_window;
    QString m_page;
    Press m_firstClick;
    QPointF m_place; // of the first press
    bool m_hasFirstItem = false; // something that can be pressed
    Press m_firstKey;
    bool m_isSuppressing = false; // until the button or finger is up
};
