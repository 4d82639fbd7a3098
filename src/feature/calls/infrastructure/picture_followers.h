#pragma once

#include "feature/calls/domain/call_room.h"

#include <QHash>
#include <QTimer>

#ifndef Q_MOC_RUN
#include <vector>
#endif

// Who looks at which track of a room.
class PictureFollowers : public QObject {
    Q_OBJECT
public:
    PictureFollowers();

    Subscription add(const QString& track, QSize size, CallRoom::PictureFollower follower);
    void show(const QString& track, const CallPicture& picture);

    // The largest size in which the track is shown now; empty while nobody follows it.
    QSize sizeOf(const QString& track) const;

Q_SIGNALS:
    // Somebody follows, or no longer does. It comes once for what happens together, such as when a
    // picture moves to another place.
    void changed();

private:
    struct Follower {
        QSize size;
        CallRoom::PictureFollower tell;
    };
    struct Followed {
        std::vector<std::weak_ptr<Follower>> followers;
        CallPicture latest;
    };

    void tidy();

    QHash<QString, Followed> m_tracks;
    QTimer m_change;
};
