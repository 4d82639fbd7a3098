#pragma once

#include <QPointer>
#include <QQuickItem>

#ifndef Q_MOC_RUN
#include <optional>
#endif

// Suppresses the second press of a double click if the first one has opened a menu, a dialog or
// another page, or has removed or disabled the pressed item. Otherwise the second press would hit
// the item that is there now. The same applies to Enter or Space pressed twice.
class SecondPressFilter : public QQuickItem {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(QQuickItem* overlay READ overlay WRITE setOverlay REQUIRED) // of the window
    Q_PROPERTY(QString page MEMBER m_page) // the visible page

public:
    explicit SecondPressFilter(QQuickItem* parent = nullptr);

    QQuickItem* overlay() const { return m_overlay; }
    void setOverlay(QQuickItem* overlay);

protected:
    bool eventFilter(QObject* window, QEvent* event) override;

private:
    // The state of the window when an item was pressed.
    struct Press {
        // The event's time in ms: a busy program handles the events later. Empty if the next press
        // can't be a second one.
        std::optional<quint64> time = {};
        QSet<const QObject*> popups = {}; // open popups
        QString page = {};
        QPointer<const QQuickItem> item = {};
    };

    Press recordPress(const QInputEvent& press, const QQuickItem* item) const;
    bool hasOpenedSomething(const Press& press) const;
    bool isSecond(const QPointerEvent& press) const;
    bool isSecond(const QKeyEvent& press);
    bool isFirstItemGone(QPointF place) const;
    QSet<const QObject*> openPopups() const;

    QPointer<QQuickItem> m_overlay;
    QPointer<QQuickWindow> m_window;
    QString m_page;
    Press m_firstClick;
    QPointF m_place; // scene position of the first press
    bool m_hasFirstItem = false; // the first press hit an item, which may be destroyed by now
    Press m_firstKey;
    bool m_isSuppressing = false; // until the button or finger is up
};
