#pragma once

#include "feature/calls/domain/call_room.h"

#include <QHash>
#include <QTimer>

#ifndef Q_MOC_RUN
#include <vector>
#endif

// The views that show the tracks of a room.
class PictureFollowers : public QObject {
    Q_OBJECT
public:
    PictureFollowers();

    Subscription add(const QString& track, QSize size, CallRoom::PictureFollower follower);
    void show(const QString& track, const CallPicture& picture);

    // The largest size in which the track is shown now; empty if no view follows it.
    QSize sizeOf(const QString& track) const;

Q_SIGNALS:
    // Followers were added or removed. Simultaneous changes are combined, for example when a
    // picture moves to another view.
    void changed();

private:
    struct Follower {
        QSize size;
        CallRoom::PictureFollower listener;
    };
    struct Followed {
        std::vector<std::weak_ptr<Follower>> followers;
        CallPicture latest;
    };

    void removeExpired();

    QHash<QString, Followed> m_tracks;
    QTimer m_changeTimer;
};
