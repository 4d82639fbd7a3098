#pragma once

#include <QDBusServiceWatcher>

// Shows a number on the program's icon in the taskbar, if the desktop supports it.
class AppBadgeService : public QObject {
    Q_OBJECT

public:
    void setBadge(int count);
    void clearBadge() { setBadge(0); }

private:
    void show() const;

    int m_count = 0;
    std::unique_ptr<QDBusServiceWatcher> m_taskbars;
};
