/*
 * Follows the item that has the active focus in this item's window and reports its changed
 * descriptions. Entering a window subscribes to its focus changes, and each focus change replaces
 * the watched control. A change of its description only starts a single-shot timer, whose timeout
 * reads the latest text and emits it unless it is empty.
 */
#include "core/ui/controls/description_changes.h"

#include "core/ui/qt_internals.h"

#include <QQuickWindow>

DescriptionChanges::DescriptionChanges(QQuickItem* parent)
    : QQuickItem(parent)
{
    m_emitTimer.setSingleShot(true);
    connect(&m_emitTimer, &QTimer::timeout, this, &DescriptionChanges::emitDescription);
}

void DescriptionChanges::itemChange(ItemChange change, const ItemChangeData& data)
{
    if (change == ItemSceneChange) {
        if (m_window)
            m_window->disconnect(this);
        m_window = data.window;
        if (m_window)
            connect(m_window, &QQuickWindow::activeFocusItemChanged, this,
                &DescriptionChanges::followFocus);
    }
    QQuickItem::itemChange(change, data);
}

void DescriptionChanges::followFocus()
{
    disconnect(m_changes);
    // A pending timeout belongs to the previous control. Left running, it would announce the
    // description of the newly focused one, although that hasn't changed.
    m_emitTimer.stop();
    m_control = m_window->activeFocusItem();
    if (m_control)
        m_changes
            = whenDescriptionChanges(m_control, &m_emitTimer, [this] { m_emitTimer.start(); });
}

void DescriptionChanges::emitDescription()
{
    const QString description = m_control ? accessibleDescription(m_control) : QString();
    if (!description.isEmpty())
        Q_EMIT changed(description);
}
