#pragma once

#include "core/async/stream.h"

#include <QObject>

// Tells whether the user has typed or opened another page or dialog since this object was created.
// Then a page shouldn't open by itself, because it would get what the user types next.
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
