#pragma once

#include "core/async/task.h"

#include <QImage>

#ifndef Q_MOC_RUN
#include <vector>
#endif

// A window or a screen that can be shown to others.
struct ScreenSource {
    Q_GADGET
    Q_PROPERTY(QString id MEMBER id)
    Q_PROPERTY(QString name MEMBER name)
    Q_PROPERTY(QImage thumbnail MEMBER thumbnail)

public:
    QString id;
    QString name; // screens have none
    QImage thumbnail;

    bool operator==(const ScreenSource&) const = default;
};

// What an X11 display has to show.
class ScreenSources {
public:
    ScreenSources();

    // On Wayland only the desktop itself can show its windows, and asks the user which.
    static bool areChosenByDesktop();

    Task<std::vector<ScreenSource>> windows() const; // not the minimised ones
    Task<std::vector<ScreenSource>> screens() const;

private:
    struct Display;
    std::shared_ptr<Display> m_display;
};

// Where on the desktop the screen lies, in real pixels; empty when it is gone.
QRect placeOfScreen(const QString& name);
