#pragma once

#include "core/async/stream.h"

#include <QObject>

// Whether the user has turned to something else since this was made: has opened another page or
// dialog, or typed. What opens by itself then would take what they go on typing.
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
