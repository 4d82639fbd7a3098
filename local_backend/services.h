#pragma once

#include "messaging_server.h"
#include "rest_server.h"

// The services that the client calls by HTTP, each in a function of its own.
void addDiscovery(RestServer& server, quint16 messagingPort);
void addDeviceVerification(RestServer& server, Company& company);
void addAccountMigration(RestServer& server, Company& company);
void addOrganization(RestServer& server, Company& company, const MessagingServer& messaging);
void addPictures(RestServer& server);
