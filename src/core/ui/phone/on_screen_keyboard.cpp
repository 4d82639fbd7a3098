#include "core/ui/phone/on_screen_keyboard.h"

#include "core/platform/mobile_platform.h"

#include <QGuiApplication>
#include <QInputMethod>
#include <QQuickItem>
#include <QResizeEvent>

using namespace std::chrono_literals;

OnScreenKeyboard::OnScreenKeyboard()
{
    connect(QGuiApplication::inputMethod(), &QInputMethod::visibleChanged, this,
        &OnScreenKeyboard::follow);
    if (!isMobilePlatform())
        return;
    connect(qGuiApp, &QGuiApplication::focusWindowChanged, this, &OnScreenKeyboard::followWindow);
    followWindow(QGuiApplication::focusWindow());

    m_heightTimer.setSingleShot(true);
    m_heightTimer.setInterval(500ms);
    connect(&m_heightTimer, &QTimer::timeout, this, &OnScreenKeyboard::rememberHeight);

    // A press outside the field removes its focus. The layout must not change before the press
    // ends, because the pressed button would move away.
    m_closeDelay.setSingleShot(true);
    m_closeDelay.setInterval(500ms);
    connect(&m_closeDelay, &QTimer::timeout, this, &OnScreenKeyboard::follow);
}

void OnScreenKeyboard::followWindow(QWindow* window)
{
    auto* views = qobject_cast<QQuickWindow*>(window);
    if (!views || views == m_window)
        return;
    if (m_window) {
        m_window->removeEventFilter(this);
        m_window->disconnect(this);
    }
    m_window = views;
    m_window->installEventFilter(this);
    connect(m_window, &QQuickWindow::activeFocusItemChanged, this, &OnScreenKeyboard::follow);
    m_size = window->size();
    m_fullHeight = m_size.height();
    follow();
}

// Updates `isOpen` before the views get their new size.
bool OnScreenKeyboard::eventFilter(QObject* window, QEvent* event)
{
    if (event->type() == QEvent::Resize && window == m_window) {
        const QSize size = static_cast<QResizeEvent*>(event)->size();
        if (size.width() != m_size.width()) // the keyboard stays open when the phone is rotated
            m_fullHeight = fillsScreen() ? 0 : size.height() + int(m_isOpen);
        m_size = size;
        m_heightTimer.start(); // ignores brief changes, for example by a lock screen
        follow();
    }
    return false;
}

// True while a full-screen photo is shown. The window is then taller than usual, so its height
// isn't remembered.
bool OnScreenKeyboard::fillsScreen() const
{
    return m_window->windowStates().testFlag(Qt::WindowFullScreen);
}

void OnScreenKeyboard::rememberHeight()
{
    if (!m_window || fillsScreen())
        return;
    m_fullHeight = std::max(m_fullHeight, m_size.height());
    follow();
}

bool OnScreenKeyboard::isFieldFocused() const
{
    const QQuickItem* item = m_window ? m_window->activeFocusItem() : nullptr;
    return item && item->flags().testFlag(QQuickItem::ItemAcceptsInputMethod);
}

void OnScreenKeyboard::follow()
{
    const bool isLower = m_size.height() < m_fullHeight;
    const bool hasCursor = isFieldFocused();
    if (hasCursor)
        m_closeDelay.stop();
    else if (m_isOpen && isLower && sender() != &m_closeDelay) {
        if (!m_closeDelay.isActive())
            m_closeDelay.start();
        return;
    }
    const bool isOpen = QGuiApplication::inputMethod()->isVisible() || (isLower && hasCursor);
    if (std::exchange(m_isOpen, isOpen) != isOpen)
        Q_EMIT isOpenChanged();
}
