#pragma once

#include "core/async/stream.h"

#include <QObject>

// Tells whether the user has typed or opened another page or dialog since this object was created.
// If so, no page should open by itself, because it would receive the next keys that the user
// presses.
class UserAttention : public QObject {
    Q_OBJECT

public:
    UserAttention();

    bool isElsewhere() const { return m_isElsewhere; }

protected:
    bool eventFilter(QObject* receiver, QEvent* event) override;

private:
    bool m_isElsewhere = false;
    Subscription m_location;
};
