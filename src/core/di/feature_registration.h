#pragma once

#include "core/di/registration_helper.h"
#include "core/di/user_session.h"
#include "core/domain/signed_in_user.h"

// The services and session handlers that features have registered for each signed-in user.
struct UserRegistrations {
    std::vector<std::function<void(RegistrationHelper&)>> objects;
    SessionHandlers handlers;

    void registerFor(RegistrationHelper& user, quint32 number) const
    {
        user.registerLazySingleton<SignedInUser>(
            [number](ServiceContainer&) { return std::make_shared<SignedInUser>(number); });
        for (const auto& registerObjects : objects)
            registerObjects(user);
        user.registerLazySingleton<UserSession>([handlers = handlers](ServiceContainer& services) {
            return std::make_shared<UserSession>(services, handlers);
        });
    }
};

// Passed to the function with which each feature registers its services and session handlers.
class FeatureRegistration {
public:
    FeatureRegistration(RegistrationHelper& services, UserRegistrations& users)
        : program(services)
        , m_users(users)
    {
    }

    // For services that live as long as the program.
    RegistrationHelper& program;

    // For services that end with the sign-out.
    void forUser(std::function<void(RegistrationHelper&)> registerObjects)
    {
        m_users.objects.push_back(std::move(registerObjects));
    }

    void inSession(SessionStep step, SessionHandler handler)
    {
        m_users.handlers.emplace(step, std::move(handler));
    }

    // Registers a use case whose operator() starts the work.
    template <class UseCase>
    void inSession(SessionStep step)
    {
        inSession(step, [](ServiceContainer& services) { return services.build<UseCase>()(); });
    }

private:
    UserRegistrations& m_users;
};
