#include "feature/calls/presentation/sharing/screen_share_source_cubit.h"

#include "core/di/service_container.h"

#include <algorithm>

using namespace std::chrono_literals;

static constexpr auto refreshInterval = 3s;

ScreenShareSourceCubit::ScreenShareSourceCubit(QObject* parent)
    : StateHolder({}, parent)
    , m_share(services().resolve<ScreenShareService>())
    , m_clock(services().resolve<Clock>())
    , m_call(
          services().resolve<MeetingService>()->activeMeeting.subscribe([this](const auto& call) {
              change([&](ScreenShareSourceState& next) { next.isDone = !call; });
          }))
{
    loadScreenShareSources();
}

// If the dialog is closed before sharing has started, sharing is cancelled.
ScreenShareSourceCubit::~ScreenShareSourceCubit()
{
    if (state().isStarting)
        m_share->stopScreenShare();
}

void ScreenShareSourceCubit::show(bool screens)
{
    if (!state().isLoaded || screens != state().showsScreens)
        list(screens);
}

void ScreenShareSourceCubit::list(bool screens)
{
    deliver(screens ? m_share->screens() : m_share->windows(), this,
        [this, screens, isNewest = m_lists.begin()](const std::vector<ScreenSource>& sources) {
            if (isNewest())
                showSources(screens, sources);
        });
}

void ScreenShareSourceCubit::showSources(bool areScreens, const std::vector<ScreenSource>& sources)
{
    const bool isNewTab = !state().isLoaded || areScreens != state().showsScreens;
    const bool isChosenThere = std::ranges::any_of(
        sources, [this](const ScreenSource& source) { return source.id == state().chosen; });
    m_sources.setItems(sources);
    change([&](ScreenShareSourceState& next) {
        next.isLoaded = true;
        next.showsScreens = areScreens;
        next.tabSwitchAllowed = next.tabSwitchAllowed && !isNewTab;
        if (!isChosenThere)
            next.chosen.clear();
    });
    m_refresh = m_clock->after(refreshInterval, [this, areScreens] { list(areScreens); });
    if (isNewTab) {
        m_tabSwitch = m_clock->after(refreshInterval,
            [this] { change([](ScreenShareSourceState& next) { next.tabSwitchAllowed = true; }); });
    }
}

void ScreenShareSourceCubit::chooseSource(const QString& id)
{
    change([&](ScreenShareSourceState& next) {
        next.chosen = id;
        next.hasFailed = false;
    });
}

void ScreenShareSourceCubit::shareChosenSource()
{
    if (state().chosen.isEmpty() || state().isStarting)
        return;
    change([](ScreenShareSourceState& next) {
        next.isStarting = true;
        next.hasFailed = false;
    });
    deliver(m_share->startScreenShare(state().chosen), this, [this](const ApiResult<>& result) {
        change([&](ScreenShareSourceState& next) {
            next.isStarting = false;
            next.isDone = next.isDone || result;
            next.hasFailed = !result;
        });
    });
}
