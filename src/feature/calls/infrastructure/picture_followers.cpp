#include "feature/calls/infrastructure/picture_followers.h"

#include <QPointer>

PictureFollowers::PictureFollowers()
{
    m_changeTimer.setSingleShot(true);
    connect(&m_changeTimer, &QTimer::timeout, this, &PictureFollowers::removeExpired);
}

Subscription PictureFollowers::add(
    const QString& track, QSize size, CallRoom::PictureFollower follower)
{
    const std::shared_ptr<Follower> added(
        new Follower{size, std::move(follower)}, [room = QPointer(this)](Follower* former) {
            delete former;
            if (room)
                room->m_changeTimer.start(0);
        });
    Followed& followed = m_tracks[track];
    followed.followers.push_back(added);
    m_changeTimer.start(0);
    if (const CallPicture latest = followed.latest; !latest.picture.isNull())
        added->listener(latest);
    return Subscription(added);
}

void PictureFollowers::show(const QString& track, const CallPicture& picture)
{
    const auto followed = m_tracks.find(track);
    if (followed == m_tracks.end())
        return;
    followed->latest = picture;
    for (const auto& entry : std::vector(followed->followers)) {
        if (const auto follower = entry.lock())
            follower->listener(picture);
    }
}

QSize PictureFollowers::sizeOf(const QString& track) const
{
    QSize size;
    for (const auto& entry : m_tracks.value(track).followers) {
        if (const auto follower = entry.lock())
            size = size.expandedTo(follower->size);
    }
    return size;
}

void PictureFollowers::removeExpired()
{
    m_tracks.removeIf([](QHash<QString, Followed>::iterator track) {
        std::erase_if(track->followers, [](const auto& follower) { return follower.expired(); });
        return track->followers.empty();
    });
    Q_EMIT changed();
}
