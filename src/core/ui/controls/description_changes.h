#pragma once

#include <QPointer>
#include <QQuickItem>
#include <QTimer>

// Tells how the description of the control that has the keyboard changes: an error, a suggestion,
// whether it is folded. Qt 6.4 tells screen readers only that there is another one.
class DescriptionChanges : public QQuickItem {
    Q_OBJECT
    QML_ELEMENT

public:
    explicit DescriptionChanges(QQuickItem* parent = nullptr);

Q_SIGNALS:
    void changed(const QString& description);

protected:
    void itemChange(ItemChange change, const ItemChangeData& data) override;

private:
    void followFocus();
    void emitDescription();

    QPointer<QQuickWindow> m_window;
    QPointer<QQuickItem> m_control;
    QMetaObject::Connection m_changes;
    QTimer m_emitTimer; // it may change several times at once
};
