/*
 * Changes or deletes the picture of the user or of the user's organization. Both operations first
 * find the owner, then call the avatar repository, and update the shared logo holder after a
 * successful change to a logo.
 */
#include "feature/profile/domain/edited_photos.h"

#include <algorithm>

using namespace Qt::StringLiterals;

// In pixels. Smaller pictures keep their size.
static constexpr int maxPhotoSide = 400;
static constexpr int maxLogoSide = 100;

// Returns null while the organization isn't known.
static std::optional<AvatarOwner> ownerOf(
    PhotoEditorTarget target, const SignedInUser& user, const OrganizationLogoUrlHolder& logo)
{
    if (target == PhotoEditorTarget::user)
        return AvatarOwner{u"user"_s, QString::number(user.number)};
    const auto organization = logo.organizationId();
    return organization
        ? std::optional(AvatarOwner{u"organization"_s, QString::number(*organization)})
        : std::nullopt;
}

// `self` is taken by value, so its shared pointers stay alive while the coroutine is suspended.
Task<ApiResult<>> SetPhotoUseCase::operator()(
    this SetPhotoUseCase self, PhotoEditorTarget target, QByteArray picture, QRect part)
{
    const auto owner = ownerOf(target, *self.user, *self.logo);
    const bool isLogo = target == PhotoEditorTarget::organization;
    // The longer side counts, up to the limit: a part of 600x500 gives 400 for a photo and 100 for
    // a logo, while 80x60 gives 80 for both.
    const int side
        = std::min(std::max(part.width(), part.height()), isLogo ? maxLogoSide : maxPhotoSide);
    const QByteArray photo = co_await cropAndScaleImage(picture, part, QSize(side, side));
    // An empty result of the crop is a failure, so no empty picture is uploaded.
    if (!owner || photo.isEmpty())
        co_return UnknownFailure();
    const auto result = co_await self.avatars->uploadAvatarPhoto(photo, *owner);
    if (result && isLogo)
        self.logo->refreshLogo();
    co_return result;
}

Task<ApiResult<>> DeletePhotoUseCase::operator()(
    this DeletePhotoUseCase self, PhotoEditorTarget target)
{
    const auto owner = ownerOf(target, *self.user, *self.logo);
    if (!owner)
        co_return UnknownFailure();
    const auto result = co_await self.avatars->deleteAvatarPhoto(*owner);
    if (result && target == PhotoEditorTarget::organization)
        self.logo->clearLogoSelection();
    co_return result;
}
