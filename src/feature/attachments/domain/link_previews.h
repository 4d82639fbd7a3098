#pragma once

#include "core/async/shared_requests.h"
#include "core/domain/open_interlocutor.h"
#include "core/pictures/pictures.h"
#include "feature/attachments/domain/peeks_api_client.h"
#include "feature/conversations/domain/chat_message.h"

#include <QCache>
#include <QSet>

// What is known of an attachment.
struct PeekState {
    enum class Kind : std::uint8_t {
        loading,
        described, // but its picture isn't here yet
        loaded,
        fallback, // nobody knows what it shows, or its picture: the rest must do
        lost, // the same, but only until the network is back
    };

    Kind kind = Kind::loading;
    Peek peek;
    QSize pictureSize; // of the peek's picture; empty without one that can be shown

    bool operator==(const PeekState&) const = default;
};

// The preview of one link, as the service tells it.
struct GetPeekUseCase {
    std::shared_ptr<PeeksApiClient> service;

    Task<ApiResult<Peek>> operator()(
        this GetPeekUseCase self, QString link, PeekAge age = PeekAge::any);
};

// The previews of attachments. Each is asked for once, with its picture; what nobody knew is asked
// for again when a chat is opened.
class LinkPreviews : public KeptAlive {
public:
    using Listener = std::function<void(const PeekState&)>;

    LinkPreviews(GetPeekUseCase getPeek, std::shared_ptr<Pictures> pictures,
        std::shared_ptr<Clock> clock, const std::shared_ptr<OpenInterlocutorHolder>& open);

    // What is at hand already; loading when nothing is.
    PeekState known(const MessageAttachment& attachment) const;

    // Whether more may become known of it than is at hand.
    bool isOpen(const MessageAttachment& attachment) const;

    // Tells what becomes known. While that can't be had, it is tried again.
    [[nodiscard]] Subscription follow(
        const MessageAttachment& attachment, const Listener& listener);

private:
    struct Follower;

    Task<> ask(std::weak_ptr<Follower> waiting);
    void awaitPicture(const std::shared_ptr<Follower>& follower, const Peek& peek);
    void tell(const Follower& follower, const PeekState& state);

    GetPeekUseCase m_getPeek;
    std::shared_ptr<Pictures> m_pictures;
    std::shared_ptr<Clock> m_clock;
    QCache<QString, PeekState> m_known;
    QSet<QString> m_given; // up, until a chat is opened
    SharedRequests<QString, ApiResult<Peek>> m_loading;
    Subscription m_opened;
};
