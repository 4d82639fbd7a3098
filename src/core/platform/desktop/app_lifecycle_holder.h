#pragma once

#include "core/platform/desktop/desktop_window_service.h"

#include <QObject>

// Whether the user is using the program: its window is visible and has the focus.
class AppLifecycleHolder : public QObject {
    Q_OBJECT

    ValuePublisher<bool> m_isResumed{false};

public:
    explicit AppLifecycleHolder(std::shared_ptr<DesktopWindowService> window);

    const ValueStream<bool> isResumed = m_isResumed;

    void follow(Qt::ApplicationState state);

private:
    void update() const;

    std::shared_ptr<DesktopWindowService> m_window;
    Qt::ApplicationState m_state = Qt::ApplicationInactive;
    Subscription m_visibility;
};
