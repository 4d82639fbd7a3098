#pragma once

#include "core/api/http_transport.h"
#include "core/async/places.h"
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

    // Sees to it that a picture is here, and tells its size: an empty one for what is no picture
    // that can be shown, nothing when it can't be had now.
    Task<std::optional<QSize>> fetch(PictureSource source);

    // Those that aren't shown are decoded anew when they are.
    void forgetDecoded() { m_decoded.clear(); }

    // Null when there is none, or no room for another that moves.
    Task<std::shared_ptr<MovingPicture>> movingPicture(PictureSource source, PictureForm form);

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

    Task<> serve(std::weak_ptr<Follower> follower);
    Task<MaybeShown> decoded(const PictureSource& source, const PictureForm& form);
    Task<MaybeShown> decode(PictureSource source, PictureForm form);
    Task<Bytes> bytes(const PictureSource& source);
    Task<Bytes> load(PictureSource source);
    Task<Bytes> download(PictureSource source);

    std::shared_ptr<Demand> demand(const PictureSource& source);
    bool isWanted(const PictureSource& source) const;

    std::shared_ptr<HttpTransport> m_transport;
    std::shared_ptr<UserCache> m_store;
    std::shared_ptr<Clock> m_clock;
    QHash<QString, std::weak_ptr<Demand>> m_demands;
    SharedRequests<QString, Bytes> m_loading;
    SharedRequests<QString, MaybeShown> m_decoding;
    QCache<QString, Decoded> m_decoded;
    Places m_reads;
    Places m_downloads;
    Places m_decoders;
    MovingPicture::Room m_room;
};
