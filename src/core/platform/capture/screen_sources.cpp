#include "core/platform/capture/screen_sources.h"

#include "core/async/background.h"
#include "core/platform/capture/display_pictures.h"

#include <QGuiApplication>
#include <QScreen>

#include <mutex>

static constexpr QSize thumbnailSize(480, 320);

struct ScreenSources::Display {
    std::mutex mutex;
    DisplayPictures pictures;
};

ScreenSources::ScreenSources()
    : m_display(std::make_shared<Display>())
{
}

bool ScreenSources::areChosenByDesktop()
{
    return !qEnvironmentVariableIsEmpty("WAYLAND_DISPLAY");
}

static QImage thumbnailOf(const QImage& picture)
{
    return picture.isNull()
        ? QImage()
        : picture.scaled(thumbnailSize, Qt::KeepAspectRatio, Qt::SmoothTransformation);
}

Task<std::vector<ScreenSource>> ScreenSources::windows() const
{
    return runInBackground([display = m_display] {
        const std::scoped_lock lock(display->mutex);
        std::vector<ScreenSource> sources;
        for (const auto& [id, name] : display->pictures.windows()) {
            const QImage picture = thumbnailOf(display->pictures.pictureOfWindow(id));
            if (!picture.isNull())
                sources.push_back({QString::number(id), name, picture});
        }
        return sources;
    });
}

Task<std::vector<ScreenSource>> ScreenSources::screens() const
{
    std::vector<std::pair<QString, QRect>> screens;
    for (const QScreen* screen : QGuiApplication::screens())
        screens.emplace_back(screen->name(), screenArea(screen->name()));
    return runInBackground([display = m_display, screens] {
        const std::scoped_lock lock(display->mutex);
        std::vector<ScreenSource> sources;
        sources.reserve(screens.size());
        for (const auto& [name, area] : screens)
            sources.push_back({name, {}, thumbnailOf(display->pictures.pictureOfScreen(area))});
        return sources;
    });
}

// QScreen::geometry() has the position in physical pixels, but the size in logical ones.
QRect screenArea(const QString& name)
{
    for (const QScreen* screen : QGuiApplication::screens()) {
        if (screen->name() == name) {
            const QRect area = screen->geometry();
            return {area.topLeft(), (QSizeF(area.size()) * screen->devicePixelRatio()).toSize()};
        }
    }
    return {};
}
