#include "core/pictures/avatar_repository.h"

using namespace Qt::StringLiterals;

static QStringList pathOf(const AvatarOwner& owner)
{
    return {u"avatars"_s, owner.kind + u',' + owner.id};
}

Task<ApiResult<>> AvatarRepository::uploadAvatarPhoto(QByteArray picture, AvatarOwner owner)
{
    const auto reply = co_await m_http.send({.method = "POST",
        .path = pathOf(owner),
        .body = FormFields{{u"photo"_s, QString::fromLatin1(picture.toBase64())}}});
    co_return reply.withoutValue();
}

Task<ApiResult<>> AvatarRepository::deleteAvatarPhoto(AvatarOwner owner)
{
    const auto reply = co_await m_http.send({.method = "DELETE", .path = pathOf(owner)});
    co_return reply.withoutValue();
}
