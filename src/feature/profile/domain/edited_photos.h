#pragma once

#include "core/domain/signed_in_user.h"
#include "core/pictures/avatar_repository.h"
#include "core/pictures/picked_image.h"
#include "feature/organization/domain/organization_logo_url_holder.h"

// Whose picture is changed: the signed-in user's own, or the logo of the user's organization.
enum class PhotoEditorTarget : std::uint8_t { user, organization };

// Cuts a square out of a picture and puts it into the place of the old one.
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
