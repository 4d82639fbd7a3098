#pragma once

#include "core/api/api_http_client.h"

// Whose picture it is, by the avatar service's words: "user" or "organization", and the id.
struct AvatarOwner {
    QString kind;
    QString id;
};

// Puts pictures into the avatar service. From there everybody gets them.
class AvatarRepository : public KeptAlive {
public:
    explicit AvatarRepository(ApiHttpClient avatarService)
        : m_http(std::move(avatarService))
    {
    }

    // The bytes of a picture file.
    Task<ApiResult<>> uploadAvatarPhoto(QByteArray picture, AvatarOwner owner);
    Task<ApiResult<>> deleteAvatarPhoto(AvatarOwner owner);

private:
    ApiHttpClient m_http;
};
