#pragma once

#include "core/domain/signed_in_user.h"
#include "core/pictures/avatar_repository.h"
#include "core/pictures/picked_image.h"
#include "feature/organization/domain/organization_logo_url_holder.h"

// The picture to change: the signed-in user's photo or the logo of the user's organization.
enum class PhotoEditorTarget : std::uint8_t { user, organization };

// Crops the picture to a square and uploads it as the new photo or logo.
struct SetPhotoUseCase {
    std::shared_ptr<AvatarRepository> avatars;
    std::shared_ptr<SignedInUser> user;
    std::shared_ptr<OrganizationLogoUrlHolder> logo;

    Task<ApiResult<>> operator()(
        this SetPhotoUseCase self, PhotoEditorTarget target, QByteArray picture, QRect part);
};

struct DeletePhotoUseCase {
    std::shared_ptr<AvatarRepository> avatars;
    std::shared_ptr<SignedInUser> user;
    std::shared_ptr<OrganizationLogoUrlHolder> logo;

    Task<ApiResult<>> operator()(this DeletePhotoUseCase self, PhotoEditorTarget target);
};
