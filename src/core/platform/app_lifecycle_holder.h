#pragma once

#include "core/async/stream.h"

#include <QObject>

// Whether the user looks at the program: one of its windows has the keyboard.
class AppLifecycleHolder : public QObject {
    Q_OBJECT

    ValuePublisher<bool> m_isResumed{false};

public:
    AppLifecycleHolder();

    const ValueStream<bool> isResumed = m_isResumed;

    void follow(Qt::ApplicationState state) const
    {
        m_isResumed.set(state == Qt::ApplicationActive);
    }
};
