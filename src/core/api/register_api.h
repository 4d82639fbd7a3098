#pragma once

#ifndef Q_MOC_RUN
#include <memory>
#endif

class HttpTransport;
class RegistrationHelper;
class ServiceContainer;

void registerApi(RegistrationHelper& helper);

// This road, on which nothing that others name leads into the company's network.
std::shared_ptr<HttpTransport> publicTransport(
    ServiceContainer& services, std::shared_ptr<HttpTransport> road);
