#include "feature/calls/presentation/screen/shared_screens_cubits.h"

#include "feature/calls/domain/call_grid.h"
#include "feature/calls/domain/screen_share_service.h"

static std::vector<ParticipantTrack> screensIn(const CallPeople& room)
{
    std::vector<ParticipantTrack> screens;
    for (const CallParticipant* participant : orderRoomParticipants(room).sharing)
        screens.push_back(screenTile(*participant, room));
    return screens;
}

ScreenShareBannerCubit::ScreenShareBannerCubit(QObject* parent)
    : StateHolder({}, parent)
    , m_room([this](const CallPeople& room) { setSharedScreens(screensIn(room)); })
{
}

void ScreenShareBannerCubit::setSharedScreens(std::vector<ParticipantTrack> screens)
{
    QStringList former;
    for (const ParticipantTrack& screen : m_screens)
        former.append(screen.number);
    m_screens = keepOrder(former, std::move(screens), &ParticipantTrack::number);
    selectSharedScreen(state().current.number);
}

void ScreenShareBannerCubit::stopScreenSharing()
{
    services().resolve<ScreenShareService>()->stopScreenShare();
}

void ScreenShareBannerCubit::selectSharedScreen(const QString& number)
{
    if (m_screens.empty())
        return emit({});
    const auto shown = std::ranges::find(m_screens, number, &ParticipantTrack::number);
    emit({int(m_screens.size()), shown == m_screens.end() ? m_screens.front() : *shown});
}

ScreenPinCubit::ScreenPinCubit(QObject* parent)
    : StateHolder({}, parent)
{
}

void ScreenPinCubit::start(const QString& preselected)
{
    m_preselected = preselected;
    change([&](ScreenPinState& next) { next.selected = preselected; });
    m_room.emplace([this](const CallPeople& room) { load(screensIn(room)); });
}

void ScreenPinCubit::load(std::vector<ParticipantTrack> screens)
{
    screens = keepOrder({m_preselected}, std::move(screens), &ParticipantTrack::number);
    const auto& selected = state().selected;
    const bool isThere
        = std::ranges::find(screens, selected, &ParticipantTrack::number) != screens.end();
    emit({int(screens.size()), screens.empty(), isThere ? selected : QString()});
    m_screens.setItems(std::move(screens));
}

void ScreenPinCubit::select(const QString& number)
{
    change([&](ScreenPinState& next) { next.selected = number; });
}
