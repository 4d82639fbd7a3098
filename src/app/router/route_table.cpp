#include "app/router/route_table.h"

#include "app/router/route_inputs.h"
#include "core/platform/mobile_platform.h"

using namespace Qt::StringLiterals;

static std::vector<Route> signedOutRoutes()
{
    using enum Navigator;
    using enum Presentation;
    return {
        {u"entry"_s, u"/"_s, root, page, u"Authentication/EntryPage"_s},
        {u"signIn"_s, u"/sign-in"_s, root, page, u"Authentication/SignInPage"_s},
        {u"forgotPassword"_s, u"/forgot-password"_s, root, page,
            u"Authentication/ForgotPasswordPage"_s, {},
            {u"Authentication/ForgotPasswordCompactPage"_s, page, root}},
        {.name = u"setPassword"_s,
            .path = u"/set-password"_s,
            .view = u"Authentication/SetPasswordPage"_s,
            .fallback = u"Authentication/SignInPage"_s},
        {u"registration"_s, u"/register"_s, root, page, u"Registration/CompanySignUpPage"_s},
        {.name = u"schemeChoice"_s,
            .path = u"/scheme-choice"_s,
            .view = u"Organization/SchemeChoicePage"_s,
            .refusesLinks = true},
        {u"schemeChoiceSuccess"_s, u"/scheme-choice-success"_s, root, page,
            u"Registration/SchemeChoiceSuccessPage"_s},
        {u"organizationSchemeTemplatePreviewDialog"_s,
            u"/organization-scheme-template-preview-dialog"_s, root, dialog,
            u"Organization/TemplatePreviewDialog"_s},
        {u"appExitConfirmationDialog"_s, u"/app-exit-confirmation-dialog"_s, root, dialog,
            u"Shell/AppExitConfirmationDialog"_s},
        {u"unsavedChangesDialog"_s, u"/unsaved-changes-dialog"_s, root, dialog,
            u"Shell/UnsavedChangesDialog"_s},
    };
}

static std::vector<Route> organizationRoutes()
{
    using enum Navigator;
    using enum Presentation;
    return {
        {u"organizationAvatarCrop"_s, u"/organization-avatar-crop"_s, authenticatedScopeShell,
            dialog, u"Profile/PhotoEditorDialog"_s},
        {u"organizationInfoRoute"_s, u"/organization-info"_s, navigationBar, fadingPage,
            u"Packages/PackagesPage"_s},
        {u"schemeEditor"_s, u"/scheme-editor"_s, navigationBar, fadingPage,
            u"Organization/SchemeEditorPage"_s, schemeEditorInput},
        {u"accountLimitReachedErrorDialog"_s,
            u"/scheme-editor/account-limit-reached-error-dialog"_s, root, dialog,
            u"Packages/AddUserToGroupDialog"_s},
        {u"addGroupDialog"_s, u"/scheme-editor/add-group-dialog"_s, root, dialog,
            u"Organization/AddGroupDialog"_s},
        {u"addUserDialog"_s, u"/scheme-editor/add-user-dialog"_s, root, dialog,
            u"Organization/AddUserDialog"_s},
        {u"changeUserGroupDialog"_s, u"/scheme-editor/change-user-group-dialog"_s, root, dialog,
            u"Organization/ChangeUserGroupDialog"_s},
        {u"editGroupDialog"_s, u"/scheme-editor/edit-group-dialog"_s, root, dialog,
            u"Organization/GroupPermissionsDialog"_s},
        {u"editOrganizationUserDialog"_s, u"/scheme-editor/edit-organization-user-dialog"_s, root,
            dialog, u"Organization/EditOrganizationUserDialog"_s},
        {u"removeGroupFromOrganizationDialog"_s,
            u"/scheme-editor/remove-group-from-organization-dialog"_s, root, dialog,
            u"Organization/RemoveGroupDialog"_s},
        {u"renameGroupDialog"_s, u"/scheme-editor/rename-group-dialog"_s, root, dialog,
            u"Organization/RenameGroupDialog"_s},
        {u"removeUserFromOrganizationDialog"_s,
            u"/scheme-editor/remove-user-from-organization-dialog"_s, root, dialog,
            u"Organization/RemoveUserDialog"_s},
        {u"paymentStatusObserverDialog"_s, u"/scheme-editor/paymentStatusObserverDialog"_s, root,
            lastingDialog, u"Packages/PaymentStatusDialog"_s},
    };
}

static std::vector<Route> homeRoutes()
{
    using enum Navigator;
    using enum Presentation;
    return {
        {u"conversations"_s, u"/conversations"_s, home, page,
            u"Conversations/ConversationListView"_s, conversationListInput,
            {u"Conversations/PhoneConversationListView"_s, fadingPage, home}},
        {u"designSystem"_s, u"/design-system"_s, home, page, u"Gallery/DesignSystemPage"_s},
        {u"compressionTest"_s, u"/compression-test"_s, home, page,
            u"Gallery/CompressionTestPage"_s},
        {u"userSettings"_s, u"/user-settings"_s, home, page, u"Settings/SettingsPage"_s, {},
            {u"Settings/PhoneSettingsPage"_s}},
        {u"openSourceLicenses"_s, u"/user-settings/open-source-licenses"_s, home, page,
            u"Settings/LicensesPage"_s, {}, {u"Settings/PhoneLicensesPage"_s}},
        {u"myProfile"_s, u"/my-profile"_s, home, page, u"Profile/MyProfilePage"_s, {},
            {u"Profile/PhoneMyProfilePage"_s}},
        {u"changePassword"_s, u"/my-profile/change-password"_s, root, dialog,
            u"Authentication/ChangePasswordDialog"_s, {}, {u"Authentication/ChangePasswordPage"_s}},
        {u"editProfile"_s, u"/my-profile/change-password/edit-profile"_s, root, dialog,
            u"Profile/EditProfileDialog"_s, {}, {u"Profile/EditProfilePage"_s}},
        {u"avatarCrop"_s, u"/my-profile/avatar-crop"_s, root, dialog,
            u"Profile/PhotoEditorDialog"_s, {}, {u"Profile/PhotoEditorPage"_s}},
        {u"removeOrganizationDialog"_s, u"/my-profile/removeOrganizationDialog"_s, root, dialog,
            u"Organization/RemoveOrganizationDialog"_s},
    };
}

static std::vector<Route> conversationRoutes()
{
    using enum Navigator;
    using enum Presentation;
    return {
        {u"removeConversationDialog"_s, u"/conversations/remove-conversation-dialog"_s, root,
            dialog, u"Conversations/RemoveConversationDialog"_s},
        {u"conversationsSearch"_s, u"/conversations/search"_s, home, page,
            u"Conversations/ConversationListView"_s, conversationListInput, // includes the search
            {u"Conversations/PhoneConversationSearchPage"_s}},
        {u"userProfile"_s, u"/conversations/user-profile/:id/:type"_s, home, page,
            u"Contacts/UserProfilePage"_s, userInput, {u"Contacts/UserProfileCompactPage"_s},
            u"Shell/InvalidNumberPage"_s},
        {u"leaveCallDialog"_s, u"/conversations/leave-call-dialog"_s, root, dialog,
            u"Calls/LeaveCallDialog"_s},
        {u"videoParticipantsDialog"_s, u"/conversations/video-participants-dialog"_s, root, dialog,
            u"Participants/CallParticipantsDialog"_s, {}, {u"Participants/CallParticipantsPage"_s}},
        {u"contactInvitations"_s, u"/conversations/contact-invitations"_s, root, dialog,
            u"Contacts/InvitationsDialog"_s, {}, {u"Contacts/InvitationsPage"_s}},
        {u"contactInvitationDialog"_s, u"/conversations/contact-invitation-dialog"_s, root,
            unrequestedDialog, u"Contacts/ContactInvitationDialog"_s},
        {u"acceptInviteErrorDialog"_s, u"/conversations/accept-invite-error-dialog"_s, root, dialog,
            u"Contacts/AcceptInviteErrorDialog"_s},
        {u"addContactDialog"_s, u"/conversations/add-contact-dialog"_s, root, dialog,
            u"Contacts/AddContactDialog"_s},
        {u"removeUserContactProcessingDialog"_s,
            u"/conversations/remove-user-contact-processing-dialog/:id"_s, root, dialog,
            u"Contacts/RemoveContactDialog"_s, contactInput},
        {u"showMeetingErrorDialog"_s, u"/conversations/show-meeting-error-dialog"_s, root,
            unrequestedDialog, u"Ui/InfoDialog"_s},
        {u"qvWallet"_s, u"/conversations/qv-wallet"_s, root, dialog, u"Profile/WalletQrDialog"_s},
        {u"screenShareSourceChoice"_s, u"/conversations/screen-share-source-choice"_s, root, dialog,
            u"Calls/ScreenShareSourcePicker"_s},
        {u"screenSharePinnedSourceChoice"_s, u"/conversations/screen-share-pinned-source-choice"_s,
            root, dialog, u"Calls/PinnedScreenChoiceDialog"_s},
        {u"changeDescription"_s, u"/conversations/change-description-dialog"_s, root, dialog,
            u"Profile/SetDescriptionDialog"_s, {}, {u"Profile/SetDescriptionSheet"_s, sheet}},

        {u"chat"_s, u"/conversations/chat/:id/:type"_s, home, page, u"Chat/ChatPage"_s, chatInput,
            {u"Chat/ChatPage"_s}, u"Shell/InvalidNumberPage"_s},
        {.name = u"videoConference"_s,
            .path = u"/conversations/chat/:id/:type/video-conference"_s,
            .view = u"Calls/MeetingPage"_s,
            .inputs = interlocutorInput,
            .onPhones = {u"Calls/PhoneMeetingPage"_s},
            .refusesLinks = true,
            .opensOverForms = true},
        {u"addConferenceContactDialog"_s,
            u"/conversations/chat/:id/:type/add-conference-contact-dialog"_s, root, dialog,
            u"Contacts/AddConferenceContactDialog"_s, interlocutorInput,
            {u"Contacts/AddConferenceContactPage"_s}},
        {u"renameConferenceDialog"_s, u"/conversations/chat/:id/:type/rename-conference-dialog"_s,
            root, dialog, u"Contacts/RenameContactDialog"_s, interlocutorInput,
            {u"Contacts/RenameConferencePage"_s}, {}, true},
        {u"chatMembersDialog"_s, u"/conversations/chat/:id/:type/chat-members-dialog"_s, root,
            dialog, u"Participants/GroupParticipantsDialog"_s, interlocutorInput,
            {u"Participants/GroupParticipantsPage"_s}},
        {u"interlocutorNotReceivingMessagesDialog"_s,
            u"/conversations/chat/:id/:type/interlocutor-not-receiving-messages-dialog"_s, root,
            dialog, u"Chat/InterlocutorNotReceivingMessagesDialog"_s},
        {u"imagePreview"_s, u"/conversations/chat/:id/:type/image-preview"_s, root, dialog,
            u"Attachments/ImageViewerDialog"_s, {}, {u"Attachments/MediaViewer"_s}},
        {u"fileSendConfirmDialog"_s, u"/conversations/chat/:id/:type/file-send-confirm-dialog"_s,
            root, dialog, u"Attachments/FileSendConfirmDialog"_s},
    };
}

static std::vector<Route> phoneRoutes()
{
    using enum Navigator;
    using enum Presentation;
    constexpr Navigator fullWindow = authenticatedScopeShell;
    return {
        {u"openAppSettingsDialog"_s, u"/conversations/open-app-settings-dialog"_s, root, dialog,
            u"Ui/PermissionDeniedDialog"_s},
        {u"contacts"_s, u"/conversations/contacts"_s, home, fadingPage, u"Contacts/ContactsPage"_s},
        {u"newChatGroup"_s, u"/conversations/contacts/new"_s, fullWindow, fadingPage,
            u"Contacts/NewGroupChatPage"_s},
        {u"contactsSearch"_s, u"/conversations/contacts/search"_s, fullWindow, fadingPage,
            u"Contacts/ContactsSearchPage"_s},
        {u"addUserContactProcessingDialog"_s,
            u"/conversations/chat/:id/:type/add-user-contact-processing-dialog"_s, root, dialog,
            u"Contacts/AddContactProcessingDialog"_s, contactInput},
        {u"conversationsFilters"_s, u"/conversations/search/conversations-filters"_s, fullWindow,
            fadingPage, u"Conversations/PhoneConversationFiltersPage"_s},
        {.name = u"selectContactFilter"_s,
            .path = u"/conversations/search/conversations-filters/select-filter-contact"_s,
            .navigator = fullWindow,
            .presentation = fadingPage,
            .view = u"Conversations/PhoneSelectContactPage"_s,
            .refusesLinks = true},
        {u"userConsentsMobile"_s, u"/user-settings/user-consents-mobile"_s, fullWindow, fadingPage,
            u"Settings/PhoneConsentsPage"_s},
        {u"aboutApplicationMobile"_s, u"/user-settings/about-application-mobile"_s, fullWindow,
            fadingPage, u"Settings/PhoneAboutPage"_s},
        {u"editProfileCitySelection"_s,
            u"/my-profile/change-password/edit-profile/editProfileCitySelection"_s, fullWindow,
            fadingPage, u"Profile/CityPickerPage"_s},
    };
}

// Companies are only registered and managed on desktops, and phones have no developer pages.
static bool isDesktopOnly(const Route& route)
{
    static const QSet names{u"registration"_s, u"schemeChoice"_s, u"schemeChoiceSuccess"_s,
        u"organizationSchemeTemplatePreviewDialog"_s, u"removeOrganizationDialog"_s,
        u"designSystem"_s, u"compressionTest"_s};
    return names.contains(route.name);
}

static void adaptToPhones(Route& route)
{
    if (!route.onPhones.view.isEmpty()) {
        route.view = route.onPhones.view;
        route.presentation = route.onPhones.presentation;
        route.navigator = route.onPhones.navigator;
    } else if (route.navigator == Navigator::home) {
        route.presentation = Presentation::fadingPage;
    }
}

std::vector<Route> routeTable(bool withDeveloperPages)
{
    std::vector<Route> routes;
    const auto add
        = [&](std::vector<Route> group) { std::ranges::move(group, std::back_inserter(routes)); };
    add(signedOutRoutes());
    add(homeRoutes());
    add(conversationRoutes());
    if (isMobilePlatform()) {
        std::erase_if(routes, isDesktopOnly);
        std::ranges::for_each(routes, adaptToPhones);
        add(phoneRoutes());
        return routes;
    }
    add(organizationRoutes());
    if (withDeveloperPages)
        routes.push_back({u"devMenu"_s, u"/dev-menu"_s, Navigator::home, Presentation::page,
            u"Gallery/DevMenuPage"_s});
    return routes;
}
