#pragma once

#include "core/async/shared_requests.h"
#include "core/pictures/pictures.h"
#include "feature/attachments/domain/peeks_api_client.h"
#include "feature/conversations/domain/chat_message.h"

#include <QCache>

// What is known of an attachment.
struct PeekState {
    enum class Kind : std::uint8_t {
        loading,
        loaded,
        fallback, // nobody knows what it shows: the link must do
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

    Task<ApiResult<Peek>> operator()(this GetPeekUseCase self, QString link);
};

// The previews of attachments. Each is asked for once, with its picture.
class LinkPreviews : public KeptAlive {
public:
    LinkPreviews(GetPeekUseCase getPeek, std::shared_ptr<Pictures> pictures);

    // What is at hand already; loading when nothing is.
    PeekState known(const MessageAttachment& attachment) const;

    Task<PeekState> load(MessageAttachment attachment);

private:
    Task<PeekState> fetch(MessageAttachment attachment);
    Task<PeekState> fetchAndKeep(MessageAttachment attachment);

    GetPeekUseCase m_getPeek;
    std::shared_ptr<Pictures> m_pictures;
    QCache<QString, PeekState> m_known;
    SharedRequests<QString, PeekState> m_loading;
};
