#pragma once

#include "company.h"
#include "rest_server.h"

// The services that the client calls by HTTP, each in a function of its own.
void addDiscovery(RestServer& server, quint16 messagingPort);
void addDeviceVerification(RestServer& server, Company& company);
void addAccountMigration(RestServer& server, Company& company);
