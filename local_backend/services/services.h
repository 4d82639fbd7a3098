#pragma once

#include "company/avatars.h"
#include "company/drive.h"
#include "company/packages.h"
#include "media/media_server.h"
#include "messaging_server.h"
#include "outbox.h"
#include "rest_server.h"

// The objects that the services use.
struct Backend {
    RestServer& rest;
    Company& company;
    MessagingServer& messaging;
    ContactLists& contacts;
    Outbox& outbox;
    MediaServer& media;
    Drive& drive;
    Avatars& avatars;
    Packages& packages;

    // Returns the account that is signed in with the request's token, or null.
    Account* callerOf(const Request& request) const
    {
        return messaging.accountOfToken(request.headers.value("authorization"));
    }
};

// Error codes in replies. Services use the same number for different errors.
enum Status {
    notAuthorized = 1,
    alreadyMigrated = 2,
    rejected = 2,
    wrongCode = 3,
    notFound = 3,
    invalidData = 6,
    limitReached = 7,
};

// Each function adds the routes of one HTTP service and is defined in the file with its name.
void addAccountMigration(Backend& backend);
void addAccountSettings(Backend& backend);
void addCompanyAccounts(Backend& backend);
void addCompanyWorkers(Backend& backend);
void addContacts(Backend& backend);
void addConversations(Backend& backend);
void addDeviceVerification(Backend& backend);
void addDictionaries(Backend& backend);
void addDiscovery(Backend& backend);
void addDrive(Backend& backend);
void addInvitations(Backend& backend);
void addMeetings(Backend& backend);
void addOrganization(Backend& backend);
void addOrganizationGroups(Backend& backend);
void addOrganizationPeople(Backend& backend);
void addPackages(Backend& backend);
void addPeeks(Backend& backend);
void addPictures(Backend& backend);
void addWallets(Backend& backend);

inline void addServices(Backend& backend)
{
    for (const auto add :
        {addAccountMigration, addAccountSettings, addCompanyAccounts, addCompanyWorkers,
            addContacts, addConversations, addDeviceVerification, addDictionaries, addDiscovery,
            addDrive, addInvitations, addMeetings, addOrganization, addOrganizationGroups,
            addOrganizationPeople, addPackages, addPeeks, addPictures, addWallets})
        add(backend);
}
