#include "app/router/route_table.h"

#include "app/router/route_inputs.h"

using namespace Qt::StringLiterals;

static std::vector<Route> signedOutRoutes()
{
    using enum Navigator;
    using enum Presentation;
    return {
        {u"entry"_s, u"/"_s, root, page, u"Authentication/EntryPage"_s},
        {u"signIn"_s, u"/sign-in"_s, root, page, u"Authentication/SignInPage"_s,
            anyOf(attachedInput(u"attempt"_s, "FailedSignIn"), nothingAttached)},
        {u"forgotPassword"_s, u"/forgot-password"_s, root, page,
            u"Authentication/ForgotPasswordPage"_s},
        {u"setPassword"_s, u"/set-password"_s, root, page, u"Authentication/SetPasswordPage"_s,
            attachedInput(u"attempt"_s, "SetPasswordRouteArgs"), u"Authentication/SignInPage"_s},
        {u"registration"_s, u"/register"_s, root, page, u"Registration/CompanySignUpPage"_s},
        // Until there are schemes to choose from, a new company is ready at once.
        {u"schemeChoice"_s, u"/scheme-choice"_s, root, page,
            u"Registration/SchemeChoiceSuccessPage"_s},
        {u"schemeChoiceSuccess"_s, u"/scheme-choice-success"_s, root, page,
            u"Registration/SchemeChoiceSuccessPage"_s},
        {u"organizationSchemeTemplatePreviewDialog"_s,
            u"/organization-scheme-template-preview-dialog"_s, root, dialog, {},
            recordInput({{u"schemeTemplate"_s, "SchemeTemplate"}, {u"items"_s, "QVariantList"}})},
    };
}

static std::vector<Route> organizationRoutes()
{
    using enum Navigator;
    using enum Presentation;
    const auto dialogOf = [](const QString& name, const QString& path, const RouteInputs& inputs) {
        return Route{name, u"/scheme-editor/"_s + path, root, dialog, {}, inputs};
    };
    return {
        {u"organizationAvatarCrop"_s, u"/organization-avatar-crop"_s, authenticatedScopeShell,
            dialog},
        {u"organizationInfoRoute"_s, u"/organization-info"_s, navigationBar, fadingPage},
        {u"schemeEditor"_s, u"/scheme-editor"_s, navigationBar, fadingPage},
        dialogOf(u"accountLimitReachedErrorDialog"_s, u"account-limit-reached-error-dialog"_s,
            attachedInput(u"message"_s, "QString")),
        dialogOf(u"addGroupDialog"_s, u"add-group-dialog"_s,
            anyOf(recordInput({{u"parentId"_s}, {u"parentName"_s}}), nothingAttached)),
        dialogOf(u"addUserDialog"_s, u"add-user-dialog"_s,
            recordInput({{}, {u"groupId"_s}, {u"groupPath"_s}})),
        dialogOf(u"changeUserGroupDialog"_s, u"change-user-group-dialog"_s,
            recordInput({{u"firstName"_s}, {u"lastName"_s}, {u"personId"_s}, {u"groupPath"_s},
                {u"groupId"_s}})),
        dialogOf(u"editGroupDialog"_s, u"edit-group-dialog"_s,
            recordInput({{u"groupId"_s}, {u"groupName"_s}, {u"groupPath"_s}})),
        dialogOf(u"editOrganizationUserDialog"_s, u"edit-organization-user-dialog"_s,
            recordInput({{u"person"_s, "SchemePerson"}, {u"groupPath"_s}})),
        dialogOf(u"removeGroupFromOrganizationDialog"_s, u"remove-group-from-organization-dialog"_s,
            recordInput({{u"groupId"_s}, {u"groupPath"_s}})),
        dialogOf(u"renameGroupDialog"_s, u"rename-group-dialog"_s,
            recordInput({{u"groupId"_s}, {u"groupName"_s}})),
        dialogOf(u"removeUserFromOrganizationDialog"_s, u"remove-user-from-organization-dialog"_s,
            recordInput({{u"person"_s, "OrganizationPerson"}, {u"confirmed"_s, "QJSValue"}})),
        dialogOf(u"paymentStatusObserverDialog"_s, u"paymentStatusObserverDialog"_s, {}),
    };
}

static std::vector<Route> homeRoutes()
{
    using enum Navigator;
    using enum Presentation;
    return {
        {u"conversations"_s, u"/conversations"_s, home, page,
            u"Conversations/ConversationListView"_s, conversationListInput},
        {u"designSystem"_s, u"/design-system"_s, home, page, u"Gallery/DesignSystemPage"_s},
        {u"compressionTest"_s, u"/compression-test"_s, home},
        {u"userSettings"_s, u"/user-settings"_s, home},
        {u"openSourceLicenses"_s, u"/user-settings/open-source-licenses"_s, home},
        {u"myProfile"_s, u"/my-profile"_s, home, page, u"Profile/MyProfilePage"_s},
        {u"changePassword"_s, u"/my-profile/change-password"_s, root, dialog,
            u"Authentication/ChangePasswordDialog"_s},
        {u"editProfile"_s, u"/my-profile/change-password/edit-profile"_s, root, dialog},
        {u"avatarCrop"_s, u"/my-profile/avatar-crop"_s, root, dialog},
        {u"removeOrganizationDialog"_s, u"/my-profile/removeOrganizationDialog"_s, root, dialog},
    };
}

static std::vector<Route> conversationRoutes()
{
    using enum Navigator;
    using enum Presentation;
    const auto shown = [](const QString& name, const QString& path, const QString& view,
                           const RouteInputs& inputs = {}) {
        return Route{name, u"/conversations/"_s + path, root, dialog, view, inputs};
    };
    return {
        shown(u"removeConversationDialog"_s, u"remove-conversation-dialog"_s,
            u"Conversations/RemoveConversationDialog"_s,
            attachedInput(u"interlocutor"_s, "Interlocutor")),
        {u"conversationsSearch"_s, u"/conversations/search"_s, home, page,
            u"Conversations/ConversationListView"_s, conversationListInput}, // the search is there
        {u"userProfile"_s, u"/conversations/user-profile/:id/:type"_s, home, page,
            u"Contacts/UserProfilePage"_s, userInput},
        shown(u"leaveCallDialog"_s, u"leave-call-dialog"_s, u"Calls/LeaveCallDialog"_s,
            leaveCallInput),
        shown(u"videoParticipantsDialog"_s, u"video-participants-dialog"_s,
            u"Participants/CallParticipantsDialog"_s),
        shown(u"contactInvitations"_s, u"contact-invitations"_s, u"Contacts/InvitationsDialog"_s),
        shown(u"contactInvitationDialog"_s, u"contact-invitation-dialog"_s,
            u"Contacts/ContactInvitationDialog"_s,
            attachedInput(u"invitation"_s, "ContactInvitation")),
        shown(u"acceptInviteErrorDialog"_s, u"accept-invite-error-dialog"_s,
            u"Contacts/AcceptInviteErrorDialog"_s, attachedInput(u"retry"_s, "QJSValue")),
        shown(u"addContactDialog"_s, u"add-contact-dialog"_s, u"Contacts/AddContactDialog"_s),
        shown(u"removeUserContactProcessingDialog"_s,
            u"remove-user-contact-processing-dialog/:id"_s, u"Contacts/RemoveContactDialog"_s,
            removeContactInput),
        shown(u"showMeetingErrorDialog"_s, u"show-meeting-error-dialog"_s, u"Ui/InfoDialog"_s,
            recordInput({{u"message"_s}, {u"title"_s}})),
        shown(u"qvWallet"_s, u"qv-wallet"_s, u"Profile/WalletQrDialog"_s,
            attachedInput(u"userId"_s, "QString")),
        shown(u"screenShareSourceChoice"_s, u"screen-share-source-choice"_s,
            u"Calls/ScreenShareSourcePicker"_s),
        shown(u"screenSharePinnedSourceChoice"_s, u"screen-share-pinned-source-choice"_s,
            u"Calls/PinnedScreenChoiceDialog"_s, attachedInput(u"banner"_s, "QObject*")),
        shown(u"changeDescription"_s, u"change-description-dialog"_s, {}), // still to come

        {u"chat"_s, u"/conversations/chat/:id/:type"_s, home, page, u"Chat/ChatPage"_s, chatInput},
        {.name = u"videoConference"_s,
            .path = u"/conversations/chat/:id/:type/video-conference"_s,
            .view = u"Calls/MeetingPage"_s,
            .inputs = interlocutorInput,
            .actsAtOnce = true},
        shown(u"addConferenceContactDialog"_s, u"chat/:id/:type/add-conference-contact-dialog"_s,
            u"Contacts/AddConferenceContactDialog"_s,
            attachedInput(u"interlocutor"_s, "Interlocutor")),
        shown(u"renameConferenceDialog"_s, u"chat/:id/:type/rename-conference-dialog"_s,
            u"Contacts/RenameContactDialog"_s, renameConferenceInput),
        shown(u"chatMembersDialog"_s, u"chat/:id/:type/chat-members-dialog"_s,
            u"Participants/GroupParticipantsDialog"_s,
            attachedInput(u"interlocutor"_s, "Interlocutor")),
        shown(u"interlocutorNotReceivingMessagesDialog"_s,
            u"chat/:id/:type/interlocutor-not-receiving-messages-dialog"_s,
            u"Chat/InterlocutorNotReceivingMessagesDialog"_s,
            anyOf(attachedInput(u"isByStrangerRule"_s, "bool"), nothingAttached)),
        shown(u"imagePreview"_s, u"chat/:id/:type/image-preview"_s,
            u"Attachments/ImageViewerDialog"_s, attachedInput(u"peek"_s, "Peek")),
        shown(u"fileSendConfirmDialog"_s, u"chat/:id/:type/file-send-confirm-dialog"_s,
            u"Attachments/FileSendConfirmDialog"_s,
            anyOf(recordInput({{u"message"_s}, {u"title"_s}}),
                attachedInput(u"content"_s, "ClipboardContent"))),
    };
}

std::vector<Route> routeTable(bool withDeveloperPages)
{
    std::vector<Route> routes;
    for (auto group : {signedOutRoutes(), organizationRoutes(), homeRoutes(), conversationRoutes()})
        std::ranges::move(group, std::back_inserter(routes));
    if (withDeveloperPages)
        routes.push_back({u"devMenu"_s, u"/dev-menu"_s, Navigator::home});
    return routes;
}
