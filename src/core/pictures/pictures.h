#pragma once

#include "core/api/http_transport.h"
#include "core/async/async_semaphore.h"
#include "core/async/shared_requests.h"
#include "core/database/user_cache.h"
#include "core/messaging/live_connection.h"
#include "core/pictures/moving_picture.h"

#include <QCache>
#include <QHash>

// Loads pictures from other people: avatars and pictures in messages. Each is downloaded once and
// decoded once for each form. The caches in memory and on the disk make it available offline.
class Pictures : public KeptAlive {
public:
    using Listener = std::function<void(const ShownPicture&)>;

    Pictures(std::shared_ptr<HttpTransport> transport, std::shared_ptr<UserCache> store,
        std::shared_ptr<Clock> clock, std::shared_ptr<LiveConnection> connection);

    // Calls `listener` at once if the picture or an older version is cached, and again when the
    // picture is loaded. Repeats failed downloads.
    [[nodiscard]] Subscription follow(
        const PictureSource& source, const PictureForm& form, const Listener& listener);

    // Frees memory. Pictures are decoded again when they are shown next.
    void forgetDecoded() { m_decoded.clear(); }

    // Loads a moving picture whose own size is `size`. Null if too many pictures are moving.
    Task<std::shared_ptr<MovingPicture>> movingPicture(
        PictureSource source, QSize size, PictureForm form, std::stop_token stop);

private:
    // Empty: there is no such picture. Null: it can't be loaded now.
    using Bytes = std::optional<QByteArray>;
    using MaybeShown = std::optional<ShownPicture>; // null: it can't be loaded now

    struct PictureRequest;
    struct Follower;
    struct Decoded {
        ShownPicture picture;
        QString sourceKey;
    };
    struct Lane {
        AsyncSemaphore downloads;
        AsyncSemaphore decoders;
        std::shared_ptr<QThreadPool> threads;
    };

    static Lane makeLane();
    Lane& laneOf(const PictureSource& source) { return source.isAvatar ? m_avatars : m_others; }

    Task<> serve(std::weak_ptr<Follower> follower);
    Task<MaybeShown> decode(std::weak_ptr<PictureRequest> request, PictureForm form);
    Task<Bytes> bytes(const std::shared_ptr<PictureRequest>& request);
    Task<Bytes> load(std::weak_ptr<PictureRequest> request);
    Task<Bytes> download(std::weak_ptr<PictureRequest> request);
    void keep(const PictureSource& source, const QByteArray& picture);

    std::shared_ptr<PictureRequest> request(const PictureSource& source);

    std::shared_ptr<HttpTransport> m_transport;
    std::shared_ptr<UserCache> m_store;
    std::shared_ptr<Clock> m_clock;
    std::shared_ptr<LiveConnection> m_connection;
    QHash<QString, std::weak_ptr<PictureRequest>> m_requests;
    QCache<QString, Decoded> m_decoded;
    QCache<QString, QByteArray> m_lastDownloads; // for repeated requests if m_store doesn't work
    Subscription m_forgetting;
    AsyncSemaphore m_reads;
    Lane m_avatars; // separate, so that other pictures don't delay them
    Lane m_others;
    MovingPictureLimit m_movingPictureLimit;
};
