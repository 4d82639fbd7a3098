#pragma once

#include "core/async/shared_requests.h"
#include "core/domain/open_interlocutor.h"
#include "core/pictures/pictures.h"
#include "feature/attachments/domain/peeks_api_client.h"
#include "feature/conversations/domain/chat_message.h"

#include <QCache>
#include <QSet>

// The preview of an attachment, which is loaded in steps.
struct PeekState {
    enum class Kind : std::uint8_t {
        loading,
        described, // all but the picture is loaded
        loaded,
        fallback, // the service doesn't know the link, or its picture can't be loaded
        lost, // the service doesn't reply; it is asked again later
    };

    Kind kind = Kind::loading;
    Peek peek;
    QSize pictureSize; // empty if there is no picture, or it can't be shown

    bool operator==(const PeekState&) const = default;
};

// Requests the preview of a link from the service.
struct GetPeekUseCase {
    std::shared_ptr<PeeksApiClient> service;

    Task<ApiResult<Peek>> operator()(
        this GetPeekUseCase self, QString link, PeekAge age = PeekAge::any);
};

// Loads and caches the previews of attachments with their pictures. Failed previews are requested
// again after another chat or profile has been opened.
class LinkPreviews : public KeptAlive {
public:
    using Listener = std::function<void(const PeekState&)>;

    LinkPreviews(GetPeekUseCase getPeek, std::shared_ptr<Pictures> pictures,
        std::shared_ptr<Clock> clock, const std::shared_ptr<OpenInterlocutorHolder>& open);

    // Returns the cached state, or one of the kind `loading`.
    PeekState cached(const MessageAttachment& attachment) const;

    // Whether follow() may deliver more than the cached state.
    bool needsLoading(const MessageAttachment& attachment) const;

    // Loads the preview and passes each new state to `listener`. Retries while the service doesn't
    // reply.
    [[nodiscard]] Subscription follow(
        const MessageAttachment& attachment, const Listener& listener);

private:
    struct Follower;

    Task<> load(std::weak_ptr<Follower> waiting);
    void loadPicture(const std::shared_ptr<Follower>& follower, const Peek& peek);
    void publish(const Follower& follower, const PeekState& state);

    GetPeekUseCase m_getPeek;
    std::shared_ptr<Pictures> m_pictures;
    std::shared_ptr<Clock> m_clock;
    QCache<QString, PeekState> m_cache;
    QSet<QString> m_failedLinks; // not requested until another chat is opened
    SharedRequests<QString, ApiResult<Peek>> m_requests;
    Subscription m_opened;
};
