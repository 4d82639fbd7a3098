#pragma once

#include <QPointer>
#include <QQuickItem>
#include <QTimer>

// Reports new accessible descriptions of the focused control, such as an error or "Expanded". Qt
// 6.4 tells screen readers only that the description has changed, not its text.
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
    QTimer m_emitTimer; // combines several changes into one signal
};
