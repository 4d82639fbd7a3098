#pragma once

#ifndef Q_MOC_RUN
#include <memory>
#endif

class HttpTransport;
class RegistrationHelper;
class ServiceContainer;

void registerApi(RegistrationHelper& helper);

// Returns a transport that sends requests through this one, but refuses URLs from other people that
// lead into the company's network.
std::shared_ptr<HttpTransport> publicTransport(
    ServiceContainer& services, std::shared_ptr<HttpTransport> transport);
