#include "core/ui/qt_internals.h"

#include <QtGui/private/qguiapplication_p.h>
#include <QtGui/qpa/qplatforminputcontext.h>
#include <QtGui/qpa/qplatformintegration.h>
#include <QtQml/private/qqmlengine_p.h>
#include <QtQml/private/qv4engine_p.h>
#include <QtQuick/private/qquickaccessibleattached_p.h>
#include <QtQuick/private/qquickwindow_p.h>
#include <QtQuickTemplates2/private/qquickpopup_p.h>

#define emit // one of Qt's private headers uses it
#include <QtQuick/private/qquickflickable_p_p.h>
#undef emit

ViewActivity viewActivity(const QQmlEngine* engine)
{
    if (!engine)
        return {};
    return {
        engine->handle()->currentStackFrame, QQmlEnginePrivate::get(engine)->activeObjectCreator};
}

Qt::FocusReason lastFocusReason(QQuickWindow* window)
{
    return QQuickWindowPrivate::get(window)->deliveryAgentPrivate()->lastFocusReason;
}

bool offerToInputMethod(const QKeyEvent& key)
{
    QPlatformInputContext* method = QGuiApplicationPrivate::platformIntegration()->inputContext();
    return method && method->filterEvent(&key);
}

const QObject* popupOf(const QQuickItem* item)
{
    return qobject_cast<const QQuickPopup*>(item->parent());
}

const QQuickItem* ownerOf(const QObject* popup)
{
    return static_cast<const QQuickPopup*>(popup)->parentItem();
}

bool isOpenForPresses(const QObject* popup)
{
    const auto* shown = qobject_cast<const QQuickPopup*>(popup);
    return shown && shown->isVisible()
        && (shown->isModal() || shown->closePolicy().testFlag(QQuickPopup::CloseOnPressOutside)
            || shown->closePolicy().testFlag(QQuickPopup::CloseOnPressOutsideParent));
}

void setWheelDeceleration(QQuickItem* flickable, qreal deceleration)
{
    const auto set = [deceleration](auto* view) {
        if constexpr (requires { view->wheelDeceleration; })
            view->wheelDeceleration = deceleration;
    };
    set(QQuickFlickablePrivate::get(static_cast<QQuickFlickable*>(flickable)));
}

QString accessibleDescription(const QQuickItem* control)
{
    const auto* attached = QQuickAccessibleAttached::attachedProperties(control);
    return attached ? attached->description() : QString();
}

QMetaObject::Connection whenDescriptionChanges(
    const QQuickItem* control, const QObject* receiver, const std::function<void()>& action)
{
    const auto* attached = QQuickAccessibleAttached::attachedProperties(control);
    if (!attached)
        return {};
    return QObject::connect(
        attached, &QQuickAccessibleAttached::descriptionChanged, receiver, action);
}
