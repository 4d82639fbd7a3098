#include "core/ui/controls/description_changes.h"

#include <QQuickWindow>
#include <QtQuick/private/qquickaccessibleattached_p.h>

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
    if (m_described)
        m_described->disconnect(&m_soon);
    m_soon.stop();
    const QQuickItem* holder = m_window->activeFocusItem();
    auto* described = holder ? QQuickAccessibleAttached::attachedProperties(holder) : nullptr;
    m_described = described;
    if (described)
        connect(described, &QQuickAccessibleAttached::descriptionChanged, &m_soon,
            qOverload<>(&QTimer::start));
}

void DescriptionChanges::tell()
{
    const auto* described = qobject_cast<QQuickAccessibleAttached*>(m_described);
    if (described && !described->description().isEmpty())
        Q_EMIT changed(described->description());
}
