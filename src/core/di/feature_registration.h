#pragma once

#include "core/di/registration_helper.h"
#include "core/di/user_session.h"
#include "core/domain/signed_in_user.h"

// What belongs to each signed-in user, as the features have registered it.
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

// Takes all that a feature brings. Each has one function that is given this.
class FeatureRegistration {
public:
    FeatureRegistration(RegistrationHelper& services, UserRegistrations& users)
        : program(services)
        , m_users(users)
    {
    }

    // For what lives as long as the program.
    RegistrationHelper& program;

    // For what belongs to one signed-in user.
    void forUser(std::function<void(RegistrationHelper&)> registerObjects)
    {
        m_users.objects.push_back(std::move(registerObjects));
    }

    void inSession(SessionStep step, SessionHandler handler)
    {
        m_users.handlers.emplace(step, std::move(handler));
    }

    // The same for a use case that starts its work when it is called.
    template <class UseCase>
    void inSession(SessionStep step)
    {
        inSession(step, [](ServiceContainer& services) { return services.build<UseCase>()(); });
    }

private:
    UserRegistrations& m_users;
};
