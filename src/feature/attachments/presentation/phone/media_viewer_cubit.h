/*
 * Holds a flag that starts as true and turns false after six seconds. toggle() flips it and starts
 * the wait again: controls shown at second 5 stay until second 11 unless toggled before.
 */
#pragma once

#include "core/async/clock.h"
#include "core/di/service_container.h"
#include "core/state/state_holder.h"

#include <QtQml/qqmlregistration.h>

// Whether the controls over a large picture are visible. They hide after some seconds.
class MediaViewerCubit : public StateHolder<bool> {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(bool state READ state NOTIFY stateChanged)

public:
    explicit MediaViewerCubit(QObject* parent = nullptr)
        : StateHolder(true, parent)
        , m_clock(services().resolve<Clock>())
    {
        restartHideTimer();
    }

    Q_INVOKABLE void toggle()
    {
        emit(!state());
        restartHideTimer();
    }

private:
    void restartHideTimer()
    {
        // Replaces the earlier timer, which would otherwise hide the controls too soon.
        m_hiding = m_clock->after(std::chrono::seconds(6), [this] { emit(false); });
    }

    std::shared_ptr<Clock> m_clock;
    Subscription m_hiding;
};
