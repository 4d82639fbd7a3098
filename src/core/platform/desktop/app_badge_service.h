#pragma once

#include <QDBusServiceWatcher>

// The number on the program's icon in the taskbar, where the desktop has one.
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
