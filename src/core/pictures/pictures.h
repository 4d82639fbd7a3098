#pragma once

#include "core/api/http_transport.h"
#include "core/async/async_semaphore.h"
#include "core/async/shared_requests.h"
#include "core/database/user_cache.h"
#include "core/pictures/moving_picture.h"

#include <QCache>
#include <QHash>

// The pictures that others have made: avatars, and those of messages. Each is downloaded once,
// decoded once for each form, and kept as long as there is room: on disk too, for offline.
class Pictures : public KeptAlive {
public:
    using Listener = std::function<void(const ShownPicture&)>;

    Pictures(std::shared_ptr<HttpTransport> transport, std::shared_ptr<UserCache> store,
        std::shared_ptr<Clock> clock);

    // Tells at once what is at hand, be it an older version, and the picture itself when it is
    // there. While it can't be had, it is tried again.
    [[nodiscard]] Subscription follow(
        const PictureSource& source, const PictureForm& form, const Listener& listener);

    // Those that aren't shown are decoded anew when they are.
    void forgetDecoded() { m_decoded.clear(); }

    // One that moves and has this size. Null when there is no room for another.
    Task<std::shared_ptr<MovingPicture>> movingPicture(
        PictureSource source, QSize size, PictureForm form, std::stop_token stop);

private:
    // Empty when there is no such picture, nothing when that can't be told now.
    using Bytes = std::optional<QByteArray>;
    using MaybeShown = std::optional<ShownPicture>; // likewise

    struct Demand;
    struct Follower;
    struct Decoded {
        ShownPicture picture;
        QString sourceKey;
    };
    struct Road {
        AsyncSemaphore downloads;
        AsyncSemaphore decoders;
        std::shared_ptr<QThreadPool> threads;
    };

    static Road makeRoad();
    Road& roadOf(const PictureSource& source) { return source.isAvatar ? m_avatars : m_others; }

    Task<> serve(std::weak_ptr<Follower> follower);
    Task<MaybeShown> decode(std::weak_ptr<Demand> demand, PictureForm form);
    Task<Bytes> bytes(const std::shared_ptr<Demand>& demand);
    Task<Bytes> load(std::weak_ptr<Demand> demand);
    Task<Bytes> download(std::weak_ptr<Demand> demand);
    void keep(const PictureSource& source, const QByteArray& picture);

    std::shared_ptr<Demand> demand(const PictureSource& source);

    std::shared_ptr<HttpTransport> m_transport;
    std::shared_ptr<UserCache> m_store;
    std::shared_ptr<Clock> m_clock;
    QHash<QString, std::weak_ptr<Demand>> m_demands;
    QCache<QString, Decoded> m_decoded;
    QCache<QString, QByteArray> m_lastDownloads; // there may be no store
    Subscription m_forgetting;
    AsyncSemaphore m_reads;
    Road m_avatars; // so that no stranger's picture holds them up
    Road m_others;
    MovingRoom m_room;
};
