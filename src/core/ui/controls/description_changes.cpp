#include "core/ui/controls/description_changes.h"

#include "core/ui/qt_internals.h"

#include <QQuickWindow>

DescriptionChanges::DescriptionChanges(QQuickItem* parent)
    : QQuickItem(parent)
{
    m_soon.setSingleShot(true);
    connect(&m_soon, &QTimer::timeout, this, &DescriptionChanges::tell);
}

void DescriptionChanges::itemChange(ItemChange change, const ItemChangeData& data)
{
    if (change == ItemSceneChange) {
        if (m_window)
            m_window->disconnect(this);
        m_window = data.window;
        if (m_window)
            connect(
                m_window, &QQuickWindow::activeFocusItemChanged, this, &DescriptionChanges::follow);
    }
    QQuickItem::itemChange(change, data);
}

void DescriptionChanges::follow()
{
    disconnect(m_changes);
    m_soon.stop();
    m_control = m_window->activeFocusItem();
    if (m_control)
        m_changes = whenDescriptionChanges(m_control, &m_soon, [this] { m_soon.start(); });
}

void DescriptionChanges::tell()
{
    const QString description = m_control ? accessibleDescription(m_control) : QString();
    if (!description.isEmpty())
        Q_EMIT changed(description);
}
