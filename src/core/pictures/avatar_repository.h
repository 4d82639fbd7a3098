#pragma once

#include "core/api/api_http_client.h"

// The owner of an avatar. `kind` is "user" or "organization".
struct AvatarOwner {
    QString kind;
    QString id;
};

// Uploads avatars to the avatar service, from which all users download them.
class AvatarRepository : public KeptAlive {
public:
    explicit AvatarRepository(ApiHttpClient avatarService)
        : m_http(std::move(avatarService))
    {
    }

    // `picture` is the content of a picture file.
    Task<ApiResult<>> uploadAvatarPhoto(QByteArray picture, AvatarOwner owner);
    Task<ApiResult<>> deleteAvatarPhoto(AvatarOwner owner);

private:
    ApiHttpClient m_http;
};
