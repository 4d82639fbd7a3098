/*
 * Supplies sample values with which pages and dialogs can be created without the screens that
 * normally open them. The result maps the name of a route to its properties, and those from name
 * to value. Most values are plain samples or default-constructed objects. Two dialogs need a state
 * holder, which is created on each call and belongs to `owner`.
 */
#pragma once

#include "core/pictures/picked_image.h"
#include "feature/attachments/domain/peek.h"
#include "feature/authentication/presentation/set_password_route_args.h"
#include "feature/calls/presentation/screen/shared_screens_cubits.h"
#include "feature/contacts/domain/contact_invitations.h"
#include "feature/organization/domain/organization_scheme.h"
#include "feature/organization/presentation/people/edit_organization_user_dialog_cubit.h"

// Returns values for the required properties of pages and dialogs, by the names of their routes.
// `owner` becomes the parent of the state holders.
inline QMap<QString, QVariantMap> givenProperties(QObject* owner)
{
    using namespace Qt::StringLiterals;
    // Wraps the program's own types, which QVariant doesn't take implicitly; numbers, booleans and
    // strings below need no wrapping. The type is deduced from the argument, so a pointer is
    // stored as a pointer to exactly the class that was created.
    const auto value = []<class T>(const T& given) { return QVariant::fromValue(given); };
    const Interlocutor jan{u"67890"_s, InterlocutorType::user};
    // Shared by the two crop dialogs, which take the same properties.
    const QVariantMap photo{{u"picture"_s, value(PickedImage())}, {u"isLogo"_s, false}};
    // The names are plain strings that the compiler can't check. When a route or one of its
    // required properties is added or renamed, its entry here must follow. The state holders live
    // as long as `owner`, so it must outlive the pages that use them.
    return {
        {u"setPassword"_s, {{u"attempt"_s, value(SetPasswordRouteArgs())}}},
        {u"avatarCrop"_s, photo},
        {u"organizationAvatarCrop"_s, photo},
        {u"organizationSchemeTemplatePreviewDialog"_s,
            {{u"item"_s, value(SchemeTemplate())}, {u"firstHue"_s, 0}, {u"hueCount"_s, 9}}},
        {u"accountLimitReachedErrorDialog"_s, {{u"message"_s, u"No account is free"_s}}},
        {u"addUserDialog"_s, {{u"groupId"_s, 5}}},
        {u"changeUserGroupDialog"_s, {{u"personId"_s, 5}, {u"name"_s, u"Jan"_s}}},
        {u"editGroupDialog"_s, {{u"groupId"_s, 5}}},
        {u"editOrganizationUserDialog"_s, {{u"personId"_s, 5}, {u"isBlocked"_s, false}}},
        {u"removeGroupFromOrganizationDialog"_s, {{u"groupId"_s, 5}}},
        {u"renameGroupDialog"_s, {{u"groupId"_s, 5}}},
        {u"removeUserFromOrganizationDialog"_s,
            {{u"cubit"_s, value(new EditOrganizationUserDialogCubit(owner))}}},
        {u"removeConversationDialog"_s, {{u"interlocutor"_s, value(jan)}}},
        {u"leaveCallDialog"_s,
            {{u"contactName"_s, u"Jan"_s}, {u"participantsCount"_s, 1},
                {u"dialogDescription"_s, u"Leave"_s}}},
        {u"contactInvitationDialog"_s, {{u"invitation"_s, value(ContactInvitation{u"n1"_s, jan})}}},
        {u"acceptInviteErrorDialog"_s, {{u"retry"_s, QVariant()}}},
        {u"removeUserContactProcessingDialog"_s, {{u"name"_s, u"Jan"_s}}},
        {u"showMeetingErrorDialog"_s, {{u"title"_s, u"Call"_s}, {u"message"_s, u"Failed"_s}}},
        {u"qvWallet"_s, {{u"userId"_s, u"67890"_s}}},
        {u"screenSharePinnedSourceChoice"_s,
            {{u"banner"_s, value(new ScreenShareBannerCubit(owner))}}},
        {u"renameConferenceDialog"_s, {{u"currentName"_s, u"Sales"_s}}},
        {u"imagePreview"_s, {{u"peek"_s, value(Peek())}}},
    };
}
