#pragma once

#include "core/async/task.h"

#include <QImage>

#ifndef Q_MOC_RUN
#include <vector>
#endif

// A window or a screen that can be shared.
struct ScreenSource {
    Q_GADGET
    Q_PROPERTY(QString id MEMBER id)
    Q_PROPERTY(QString name MEMBER name)
    Q_PROPERTY(QImage thumbnail MEMBER thumbnail)

public:
    QString id;
    QString name; // empty for screens
    QImage thumbnail;

    bool operator==(const ScreenSource&) const = default;
};

// Lists the windows and the screens of an X11 display.
class ScreenSources {
public:
    ScreenSources();

    // True on Wayland: programs can't list the windows there, and the desktop asks the user what to
    // share. See DesktopStream.
    static bool areChosenByDesktop();

    Task<std::vector<ScreenSource>> windows() const; // without minimised ones
    Task<std::vector<ScreenSource>> screens() const;

private:
    struct Display;
    std::shared_ptr<Display> m_display;
};

// Returns the screen's area on the desktop, in physical pixels. Empty if it isn't connected.
QRect screenArea(const QString& name);
