#pragma once

#include "core/async/stream.h"

#include <QDBusServiceWatcher>

// Calls `begin` when nobody has used the computer for half a minute, and ends the subscription that
// it returns as soon as the user is back. Does nothing on desktops other than GNOME and Phosh.
[[nodiscard]] Subscription whileUserIsAway(std::function<Subscription()> begin);

// Receives the D-Bus signals for whileUserIsAway().
class UserAbsence : public QObject, public KeptAlive {
    Q_OBJECT

public:
    explicit UserAbsence(std::function<Subscription()> begin);
    ~UserAbsence() override;
    Q_DISABLE_COPY_MOVE(UserAbsence)

    Task<> watch();

private Q_SLOTS:
    void handleWatch(quint32 watch);

private:
    const std::function<Subscription()> m_begin;
    QDBusServiceWatcher m_monitors;
    quint32 m_idleWatch = 0; // 0: none
    Subscription m_absence;
};
